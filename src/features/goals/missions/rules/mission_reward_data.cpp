/*
 * Builds the rewards that a player gets for reaching a number of points across a whole list of
 * missions. The factory adds up the missions' counts, then compares the sum with the threshold of
 * each reward to find its status. Daily, event and important missions have such rewards; for other
 * types the list is empty, though the sum is still calculated.
 */
#include "features/goals/missions/rules/mission_reward_data.h"

#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/queries/boosts.h"
#include "master/queries/missions.h"
#include "pmaster/event.pb.h"
#include "pmaster/mission.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

// Only daily rewards can be boosted; IsBoost() and GetMissionRewards() both rely on this one
// lookup.
master::BoostRate ThresholdBoost(MissionType type) {
  if (type != MissionType::Daily) return {};
  return master::BoostMaster::GetBoostValueRate(app::StoredContext::Instance(),
                                                proto::BoostSourceMain::DailyMissionCompleteReward);
}

// Daily rewards can be received again each day, so a record from another day doesn't count. Event
// rewards (below) have no such check: one record marks them as received for good.
bool IsDailyRewardReceived(uint32_t id) {
  const auto record = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredDailyMissionReward>(), id);
  return record && app::IsSameAppday(record->day(), app::AppDateTime::Now());
}

bool IsEventRewardReceived(uint32_t id) {
  return static_cast<bool>(app::FindRecordIf(app::StoredContext::Instance().Get<proto::StoredEventMissionReward>(),
                                             [id](const auto& each) { return each.event_mission_reward_id() == id; }));
}

}  // namespace

bool MissionRewardData::IsBoost() const { return ThresholdBoost(type).type != proto::BoostOpType::None; }

bool MissionRewardData::IsCurrentDay() const { return app::IsSameAppdate(acceptedAt, app::AppDateTime::Now()); }

common::ReceiveBonus MissionRewardData::GetMissionRewards() const {
  auto rewards = MissionRewardsOf(rewardGroupID);
  if (IsBoost()) rewards.bonusList = common::BonusFactory::BoostBonuses(rewards.bonusList, ThresholdBoost(type));
  return rewards;
}

uint32_t MissionRewardList::GetMaxCount() const {
  // The maximum of an empty range is undefined, hence the check.
  return list.empty() ? 0 : std::ranges::max(list, {}, &MissionRewardData::count).count;
}

MissionRewardList MissionRewardDataFactory::Create(MissionType type, const MissionList& missions, uint32_t groupId) {
  using master::MissionMaster;
  MissionRewardList rewards;
  for (const auto& mission : missions) {
    // Missions that aren't of the current day stay in the list but add nothing to the sum.
    if (mission->IsCurrentDay()) rewards.currentCount += mission->GetMissionCount();
  }
  const auto add = [&](uint32_t id, uint32_t points, uint32_t rewardGroupId, bool isReceived) {
    auto status = isReceived ? MissionStatus::Received : MissionStatus::Done;
    // Comes last so that a threshold above the sum always shows as in progress, even if a record
    // says received. With a sum of 40, a reward at 30 is done or received and one at 50 is in
    // progress.
    if (rewards.currentCount < points) status = MissionStatus::Progress;
    rewards.list.push_back({type, id, points, rewardGroupId, status, app::AppDateTime::Now()});
  };

  if (type == MissionType::Daily) {
    for (const auto* row : MissionMaster::FindAllDailyMissionReward())
      add(row->id(), row->point(), row->reward_group_id(), IsDailyRewardReceived(row->id()));
  } else if (type == MissionType::Event) {
    for (const auto* row : MissionMaster::FindAllEventMissionRewardByEventMissionGroupId(groupId))
      add(row->id(), row->point(), row->reward_group_id(), IsEventRewardReceived(row->id()));
  } else if (type == MissionType::Important && groupId != 0) {
    const auto group = MissionMaster::FindImportantMissionGroupById(groupId);
    // An important group has a single reward, whose threshold is the number of its missions. It is
    // never marked as received here.
    add(groupId, static_cast<uint32_t>(missions.size()), group->reward_group_id(), false);
  }
  return rewards;
}

}  // namespace goals
