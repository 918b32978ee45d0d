#include "world/handlers/dungeons/missed_rewards.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "master/look_up.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/reward.pb.h"
#include "puser/account.pb.h"
#include "world/belongings.h"
#include "world/equipment_options.h"
#include "world/handlers/economy/presents.h"
#include "world/people.h"

namespace world {
namespace {

// Earlier releases gave these prizes as N. Players may have raised them since, but get them from nowhere else in these
// rarities.
constexpr struct {
  uint32_t equipmentId, highestRarity;
} kUnderratedPrizes[] = {
    {10003, proto::Rarity::N},   // Sunniva, Lantern Maker: beginners start with her as HN
    {10017, proto::Rarity::Hr},  // Yarrow, Three Voices
};

template <class Piece>
bool IsUnderrated(const Piece& piece) {
  return std::ranges::any_of(kUnderratedPrizes, [&piece](const auto& prize) {
    return prize.equipmentId == piece.equipment_id() && piece.rarity() <= prize.highestRarity;
  });
}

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

void RaiseUnderratedPrizes(Request& request) {
  for (auto& [id, piece] : *request.Data().mutable_equipment()->mutable_list()) {
    if (!IsUnderrated(piece)) continue;
    piece.set_rarity(proto::Rarity::Sr);
    piece.set_exp(items::CumulativeRequiredExp(piece));  // it keeps its level
    if (piece.param_option1() == 0) DrawOptions(request, piece);
  }
  for (auto& present : *request.Private<proto::PresentBoxList>().mutable_list())
    if (IsUnderrated(present.equipment_info())) present.mutable_equipment_info()->set_rarity(proto::Rarity::Sr);
}

}  // namespace world
