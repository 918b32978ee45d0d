#include "world/handlers/dungeons/missed_rewards.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "master/look_up.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "puser/account.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/people.h"

namespace world {
namespace {

bool OwnsAsGood(Request& request, const proto::RewardInfo& companion) {
  return std::ranges::any_of(request.Data().equipment().list(), [&companion](const auto& piece) {
    return piece.second.equipment_id() == companion.target_id() &&
           piece.second.rarity() >= companion.equipment_rarity();
  });
}

}  // namespace

// "Whoever pays her" could be won before "Without her mask", which then no longer counted as a first victory. Later its
// companion came, but in the lowest rarity.
void SendMissedRewards(Request& request) {
  constexpr uint32_t kWithoutHerMask = 3170202;
  constexpr uint32_t kSettled = 3170203;  // earlier releases noted the stage itself
  auto& settled = *request.Private<puser::AccountRewardLogList>().mutable_list();
  if (std::ranges::count(settled, kSettled, &puser::AccountRewardLog::account_reward_id) > 0) return;
  settled.Add()->set_account_reward_id(kSettled);

  const auto stage = master::Find<pmaster::Stage>(kWithoutHerMask);
  const auto contents = stage ? master::FindContents(*stage) : nullptr;
  if (!contents) return;
  if (master::LastClearedStageId(ToStoredContext(request.Data()), contents->id()) < kWithoutHerMask) return;
  for (const auto& companion : DrawRewards(request, stage->first_clear_reward_group_id()))
    if (!OwnsAsGood(request, companion)) SendPresent(request, companion, "A reward that you missed");
}

}  // namespace world
