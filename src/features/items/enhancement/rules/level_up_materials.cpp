/*
 * Chooses level-up items for an amount of experience. The constructor keeps the items that suit
 * the base, and KeepUsableFor can narrow them further. Fill takes owned units from the least
 * experience upwards, then hands back those that the last, larger item made needless. AutoSelect
 * applies this to the player's current selection.
 */
#include "features/items/enhancement/rules/level_up_materials.h"

#include <cmath>

#include "engine/values/rounding.h"
#include "features/items/equipment/rules/equipment_materials.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "proto/enum_item.pb.h"

namespace items {
namespace {

// Among items with equal experience, those made for a monster category or race go before the general ones.
master::List<pmaster::Item> CheapestFirst(master::List<pmaster::Item> materials) {
  // The complement reverses the order of sub_category2, so among equal experience higher values
  // come first and 0 comes last. The stable sort keeps table order for full ties.
  std::ranges::stable_sort(
      materials, {}, [](const pmaster::Item* item) { return std::pair(EquipmentExp(*item), ~item->sub_category2()); });
  return materials;
}

// Removes redundant items from the choice, those with the most experience first.
void HandBack(ItemQuantities& chosen, std::span<const pmaster::Item* const> used, int64_t surplus) {
  // `used` is sorted by rising experience, so this starts with the largest. Need 1200, owning
  // three items of 100 and one of 1000: Fill takes all four for 1300, and the surplus of 100
  // returns one small item.
  for (auto item = used.rbegin(); item != used.rend(); ++item) {
    const int64_t exp = EquipmentExp(**item);
    uint32_t& count = chosen[(*item)->id()];
    // Only whole units covered by the surplus go back, so the need stays met. The count includes
    // units chosen before Fill ran, which can go back too. Fill skips items without experience, so
    // the divisor isn't 0.
    const int64_t spare = std::min<int64_t>(surplus / exp, count);
    count -= spare;
    surplus -= spare * exp;
  }
}

}  // namespace

uint32_t UnitsFor(const pmaster::Item& item, int64_t exp) {
  const auto each = static_cast<float>(EquipmentExp(item));
  // Rounds up, since a part of a unit can't be used: 250 experience from units of 100 takes 3.
  return each == 0 ? 0 : engine::TruncateTo<uint32_t>(std::ceil(static_cast<float>(exp) / each));
}

LevelUpMaterialSelection::LevelUpMaterialSelection(const puser::Equipment& base)
    : materials(master::Where(master::ItemMaster::FindAllByType(proto::ItemCategory::EquipmentLevelUpMaterial),
                              [&base](const pmaster::Item& item) { return CanUseMaterial(item, base); })) {}

void LevelUpMaterialSelection::KeepUsableFor(const puser::Equipment& piece) {
  std::erase_if(materials, [&piece](const pmaster::Item* item) { return !CanUseMaterial(*item, piece); });
}

master::RowPtr<pmaster::Item> LevelUpMaterialSelection::Representative() const {
  if (materials.empty()) return nullptr;
  const auto common = std::ranges::find(materials, uint32_t{proto::Rarity::N}, &pmaster::Item::rarity);
  // Prefers the first item of rarity N, else the first in the table.
  return common == materials.end() ? materials.front() : *common;
}

uint32_t LevelUpMaterialSelection::TotalExp(const ItemQuantities& chosen) const {
  uint32_t total = 0;
  for (const auto* item : materials) total += QuantityOf(chosen, item->id()) * EquipmentExp(*item);
  return total;
}

int64_t LevelUpMaterialSelection::Fill(ItemQuantities& chosen, int64_t need, int64_t slots) const {
  // The limit covers the whole choice, so units already chosen use up part of it.
  slots -= TotalOf(chosen);
  master::List<pmaster::Item> used;
  for (const auto* item : CheapestFirst(materials)) {
    if (need <= 0 || slots <= 0) break;
    if (EquipmentExp(*item) == 0) continue;
    // Creates an entry of 0 if the item was not chosen yet. The erase at the end removes those
    // that stay empty.
    uint32_t& count = chosen[item->id()];
    // Clamped at 0 for a choice that already holds more than the player owns.
    const int64_t left = std::max(int64_t{OwnedQuantity(item->id())} - count, int64_t{0});
    // The smallest of three limits decides: the units needed, the units still owned and the free
    // slots. Only the rounding up in the first can push `need` below 0.
    const auto added = static_cast<uint32_t>(std::min({int64_t{UnitsFor(*item, need)}, left, slots}));
    count += added;
    slots -= added;
    need -= added * EquipmentExp(*item);
    used.push_back(item);
  }
  if (need < 0) HandBack(chosen, used, -need);
  std::erase_if(chosen, [](const auto& entry) { return entry.second == 0; });
  return std::max<int64_t>(need, 0);
}

void LevelUpMaterialSelection::AutoSelect(BlacksmithItemSelection& selection, int64_t slots, int64_t need) const {
  // Works on a copy that starts from the present selection, so earlier picks count towards the
  // slots. A shortage is not reported here.
  ItemQuantities chosen = selection.Quantities();
  Fill(chosen, need, slots);
  selection.Assign(chosen);
}

}  // namespace items
