/*
 * Works out where runes can go and what their removal costs, without changing the equipment.
 * PlanOptionalMounting() only returns rune ids by slot.
 */
#include "features/items/runes/rules/rune_mounting.h"

#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/queries/equipment.h"
#include "master/queries/runes.h"
#include "pmaster/rune.pb.h"
#include "schema/enumeration.h"

namespace items {

std::optional<int> FindMountingSlot(const pmaster::Rune& rune, const puser::Equipment& equipment) {
  if (IsMaterial(rune) || !RuneExtensions::IsValidatedEquippedExRune(rune, MasterOf(equipment))) return std::nullopt;
  return GetRuneSlotIndex(equipment, schema::Known<proto::RuneType::Enum>(rune.type()));
}

RuneMounting PlanOptionalMounting(const puser::Equipment& equipment, RuneList owned) {
  // `owned` is a copy, so it can be filtered, sorted and used up here.
  std::erase_if(owned, [](const RunePtr& rune) { return rune->IsEquipped() || rune->Power() == 0; });
  // The sort is stable, so runes of equal power keep their given order.
  std::ranges::stable_sort(owned, std::greater(), [](const RunePtr& rune) { return rune->Power(); });

  RuneMounting plan{};
  const auto slotIds = master::GetRuneSlotIds(MasterOf(equipment));
  for (int slot = 0; slot < std::min(RuneSlotNum(equipment), kRuneSlotCount - 1); ++slot) {
    if (GetRuneId(equipment, slot) != 0) continue;
    const auto types = master::RuneSlotMaster::FindById(slotIds[slot]);
    const auto best = std::ranges::find_if(
        owned, [&types](const RunePtr& rune) { return std::ranges::count(types, rune->RuneType()) > 0; });
    if (best == owned.end()) continue;
    plan[slot] = (*best)->Id();
    // Removing the rune keeps it from being planned twice. If runes of power 90 and 50 both fit
    // slots 0 and 1, slot 0 gets the 90 and slot 1 the 50.
    owned.erase(best);
  }
  return plan;
}

uint32_t TotalRemovalCost(const puser::Equipment& equipment, const RuneList& owned) {
  uint32_t cost = 0;
  for (const RunePtr& rune : owned) {
    // Runes attached to other equipment add nothing.
    if (GetEquipRuneSlotIndex(equipment, rune->Id())) cost += rune->Master().removal_cost();
  }
  return cost;
}

}  // namespace items
