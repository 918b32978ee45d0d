#include "features/story/chapters/reading_rewards.h"

#include <algorithm>

#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/queries/stories.h"
#include "net/api/battle_api.h"
#include "pmaster/stage.pb.h"
#include "puser/player.pb.h"
#include "scene/args/dungeon_args.h"

namespace story {
namespace {

proto::BattleClearParam JobNow() { return character::ToBattleClearParam(app::StoredContext::Instance()); }

}  // namespace

engine::Task<> ReportReading(uint32_t stageId, StoryParameterPtr parameter) {
  const auto before = std::make_shared<const proto::BattleClearParam>(JobNow());
  co_await net::BattleApi::ScenarioClear(stageId);
  parameter->readStageId = stageId;
  parameter->beforeReading = before;
}

engine::Task<> ShowReadingRewards(StoryParameterPtr parameter) {
  const auto before = std::exchange(parameter->beforeReading, nullptr);
  if (!before) co_return;
  const auto stage = master::Find<pmaster::Stage>(parameter->readStageId);
  common::Bonuses rewards;
  for (const uint32_t groupId : {stage->first_clear_reward_group_id(), master::EpisodeRewardGroupId(*stage)})
    if (groupId != 0)
      std::ranges::move(common::BonusFactory::CreateListByGroupID(groupId), std::back_inserter(rewards));
  const common::JobExperienceArgs experience(*before, JobNow(),
                                             app::StoredContext::Instance().Get<puser::Player>()->job_id());
  if (rewards.empty() && !experience.HasChangeExp()) co_return;
  common::ItemGetOptions options;
  if (experience.HasChangeExp()) options.jobExpArgs = experience;
  co_await common::ItemGet::Open(std::move(rewards), options);
}

}  // namespace story
