/*
 * Provides what the kinds of missions share: texts, list order, rewards and status. Kinds with a
 * counter fill `goal` in their constructors and then call Evaluate(), which stores a value and a
 * status for the other methods to read.
 */
#include "features/goals/missions/rules/mission_data.h"

#include "app/clock/app_date_time.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "pmaster/condition.pb.h"
#include "pmaster/reward.pb.h"

namespace goals {

std::string MissionData::GetTitle() const { return textName != 0 ? master::MasterUtil::GetText(textName) : ""; }

std::string MissionData::GetDescription() const {
  const auto category = master::Find<pmaster::ConditionCategory>(goal.categoryId);
  if (!category || category->text_description() == 0) return {};
  return engine::Format(master::MasterUtil::GetText(category->text_description()),
                        engine::Format("{0:#,0}", goal.typeValue));
}

int MissionData::Priority() const {
  // Indexed by the numeric value of MissionStatus, so a new or moved status needs a change here,
  // too.
  constexpr int kByStatus[] = {3, 2, 1, 4};
  return kByStatus[static_cast<int>(status)];
}

common::ReceiveBonus MissionData::GetMissionRewards() const { return MissionRewardsOf(rewardGroupID); }

void MissionData::Evaluate(bool isReceived) {
  const auto counter = MissionUserService::GetCategoryProgress(goal.categoryId);
  // Another member's mission shows 0, because the stored counter belongs to this player. During
  // construction, IsOwner() resolves to the class being constructed, not to a further derived one.
  currentValue = counter && IsOwner() ? goal.Progress(*counter, app::AppDateTime::Now()) : 0;
  status = goal.IsReachedBy(currentValue) ? MissionStatus::Done : MissionStatus::Progress;
  // Comes last, because a received mission stays received even if its counter is back at 0.
  if (isReceived) status = MissionStatus::Received;
}

common::ReceiveBonus MissionRewardsOf(uint32_t rewardGroupId) {
  using common::BonusFactory;
  if (rewardGroupId == 0) return {};
  const auto config = master::MasterCache::GetRewardConfig(rewardGroupId);
  const bool hasTitle = config && config->text_present_title() != 0;
  return {hasTitle ? master::MasterUtil::GetText(config->text_present_title()) : "",
          BonusFactory::CreateListByGroupID(rewardGroupId, BonusFactory::ListType::Hatena)};
}

}  // namespace goals
