/*
 * Carries the gains of a read scenario from the server call to a later screen. ReportReading
 * leaves the stage id and the job's values before and after the call in one shared slot.
 * ShowReadingRewards empties the slot, looks up the reward groups in the master data and opens the
 * dialog.
 */
#include "features/story/chapters/reading_rewards.h"

#include <algorithm>
#include <utility>

#include "app/singleton.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/queries/stories.h"
#include "net/api/battle_api.h"
#include "pmaster/stage.pb.h"
#include "puser/player.pb.h"

namespace story {
namespace {

struct Reading {
  uint32_t stageId;
  common::JobExperienceArgs experience;
};

struct UnshownReading : app::Singleton<UnshownReading> {
  std::optional<Reading> last;
};

proto::BattleClearParam JobNow() { return character::ToBattleClearParam(app::StoredContext::Instance()); }

}  // namespace

engine::Task<> ReportReading(uint32_t stageId) {
  // Taken before the call, so that it can differ from the second JobNow below, which reads the
  // stored data after the reply.
  const auto before = JobNow();
  co_await net::BattleApi::ScenarioClear(stageId);
  const uint32_t jobId = app::StoredContext::Instance().Get<puser::Player>()->job_id();
  // The slot holds one reading: a second report before the dialog replaces the first.
  UnshownReading::Instance().last = Reading{stageId, {before, JobNow(), jobId}};
}

engine::Task<> ShowReadingRewards() {
  // Emptied before the first wait, so a reading is shown at most once.
  const auto reading = std::exchange(UnshownReading::Instance().last, std::nullopt);
  if (!reading) co_return;
  const auto stage = master::Find<pmaster::Stage>(reading->stageId);
  common::Bonuses rewards;
  // A group id of 0 stands for no rewards and is skipped.
  for (const uint32_t groupId : {stage->first_clear_reward_group_id(), master::EpisodeRewardGroupId(*stage)})
    if (groupId != 0)
      std::ranges::move(common::BonusFactory::CreateListByGroupID(groupId), std::back_inserter(rewards));
  const bool hasExperience = reading->experience.HasChangeExp();
  if (rewards.empty() && !hasExperience) co_return;
  common::ItemGetOptions options;
  if (hasExperience) options.jobExpArgs = reading->experience;
  co_await common::ItemGet::Open(std::move(rewards), options);
}

}  // namespace story
