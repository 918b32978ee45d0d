#include "features/items/blacksmith/rules/rune_selection.h"

#include "app/stored_data/stored_context.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "pmaster/rune.pb.h"
#include "proto/stored_character.pb.h"

namespace items {

uint64_t FindRuneHolderId(uint64_t runeId) {
  const auto holder =
      app::FindRecordIf(app::StoredContext::Instance().Get<proto::StoredEquipment>(),
                        [runeId](const auto& piece) { return GetEquipRuneSlotIndex(piece, runeId).has_value(); });
  return holder ? holder->id() : 0;
}

void BlacksmithRuneSelection::Reset(uint64_t baseRuneId) {
  baseId = baseRuneId;
  if (!std::exchange(quantities, {}).empty()) changed.OnNext({});
}

void BlacksmithRuneSelection::DropUnavailable() {
  for (const auto& [id, quantity] : ItemQuantities(quantities)) SetItemQuantity(id, quantity);
}

uint32_t BlacksmithRuneSelection::SetItemQuantity(uint32_t masterId, uint32_t quantity) {
  quantity = std::min(quantity, GetSelectableItemQuantity(masterId));
  if (quantity == GetItemQuantity(masterId)) return quantity;
  if (quantity == 0)
    quantities.erase(masterId);
  else
    quantities[masterId] = quantity;
  changed.OnNext({});
  return quantity;
}

uint32_t BlacksmithRuneSelection::GetItemQuantity(uint32_t masterId) const { return QuantityOf(quantities, masterId); }

uint32_t BlacksmithRuneSelection::GetTotalQuantity() const { return TotalOf(quantities); }

std::vector<uint64_t> BlacksmithRuneSelection::GetSelectedRuneIds() const {
  std::vector<uint64_t> ids;
  for (const auto& [masterId, quantity] : quantities) {
    const RuneList consumable = Consumable(masterId);
    for (size_t i = 0; i < quantity && i < consumable.size(); ++i) ids.push_back(consumable[i]->Id());
  }
  return ids;
}

RuneList BlacksmithRuneSelection::Consumable(uint32_t masterId) const {
  RuneList list = runes.GetRunes();
  std::erase_if(list, [&](const RunePtr& rune) {
    return rune->Master().id() != masterId || rune->Id() == baseId || rune->IsEquipped() || rune->IsProtected();
  });
  SortLowestLevelsFirst(list);
  return list;
}

}  // namespace items
