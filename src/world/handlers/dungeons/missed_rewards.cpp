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

bool Owns(Request& request, const proto::RewardInfo& companion) {
  return std::ranges::any_of(request.Data().equipment().list(), [&companion](const auto& piece) {
    return piece.second.equipment_id() == companion.target_id();
  });
}

}  // namespace

// "Whoever pays her" could be won before "Without her mask", which then no longer counted as a first victory.
void SendMissedRewards(Request& request) {
  constexpr uint32_t kWithoutHerMask = 3170202, kWhoeverPaysHer = 3170203;
  auto& settled = *request.Private<puser::AccountRewardLogList>().mutable_list();
  if (!settled.empty()) return;
  settled.Add()->set_account_reward_id(kWithoutHerMask);

  const auto stage = master::Find<pmaster::Stage>(kWithoutHerMask);
  const auto contents = stage ? master::FindContents(*stage) : nullptr;
  if (!contents) return;
  if (master::LastClearedStageId(ToStoredContext(request.Data()), contents->id()) < kWhoeverPaysHer) return;
  for (const auto& companion : DrawRewards(request, stage->first_clear_reward_group_id()))
    if (!Owns(request, companion)) SendPresent(request, companion, "A reward that you missed");
}

}  // namespace world
