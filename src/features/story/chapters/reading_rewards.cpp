#include "features/story/chapters/reading_rewards.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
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
  const uint32_t rewardGroupId = master::Find<pmaster::Stage>(parameter->readStageId)->first_clear_reward_group_id();
  auto rewards = rewardGroupId != 0 ? common::BonusFactory::CreateListByGroupID(rewardGroupId) : common::Bonuses();
  const common::JobExperienceArgs experience(*before, JobNow(),
                                             app::StoredContext::Instance().Get<puser::Player>()->job_id());
  if (rewards.empty() && !experience.HasChangeExp()) co_return;
  common::ItemGetOptions options;
  if (experience.HasChangeExp()) options.jobExpArgs = experience;
  co_await common::ItemGet::Open(std::move(rewards), options);
}

}  // namespace story
