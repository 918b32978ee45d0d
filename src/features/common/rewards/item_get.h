// The popup that shows what the player has just received, five rewards to a page.
//
//   co_await common::ItemGet::Open(BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->rewards()));

#pragma once

#include "engine/task/task.h"
#include "features/common/rewards/rules/bonus.h"
#include "features/common/rewards/rules/job_experience.h"
#include "master/queries/rewards.h"

namespace common {

struct ItemGetOptions {
  std::optional<JobExperienceArgs> jobExpArgs = {};  // the last page then shows the gain, and a level-up
  std::optional<std::string> title = {};
  master::RewardDeliveryType rewardDeliveryType = master::RewardDeliveryType::None;
};

// Equal rewards are merged, but equipment and runes keep an icon each. The task is done when the player has closed the
// popup, and throws Cancelled when the scene changed under it. Dropping the task leaves the popup open.
struct ItemGet {
  static engine::Task<> Open(Bonuses bonuses, ItemGetOptions options = {});
};

}  // namespace common
