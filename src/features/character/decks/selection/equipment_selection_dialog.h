// Lets the player pick one owned piece, for a deck slot or a favourite. It sorts like the inventory.

#pragma once

#include <optional>

#include "features/items/equipment/rules/equipment_state.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace items {
class LightweightEquipmentRepository;
}  // namespace items

namespace character {

// Each group has its own title and its own saved filter.
enum class EquipmentSelectionGroup { Equipment = 0, FavoriteCharacter, FavoriteStylish };

struct EquipmentSelectionOptions {
  proto::EquipmentGroupCategory::Enum category;
  uint64_t id = 0;  // what the slot holds; picking it again means taking it off
  EquipmentSelectionGroup group = EquipmentSelectionGroup::Equipment;
  std::optional<rx::Observable<items::EquipmentList>> overwriteEquipments = {};  // instead of the whole category
  bool isDispEquipmentBoost = true;
};

class EquipmentSelectionDialog {
 public:
  using OnSelected = std::function<void(const items::EquipmentPtr&)>;

  EquipmentSelectionDialog(const items::LightweightEquipmentRepository& owned,
                           const items::IEquipmentStateProvider& states)
      : owned(owned), states(states) {}

  // `onSelected` isn't called when the player closes the dialog. Dispose the result before the repositories.
  rx::Disposable Open(const EquipmentSelectionOptions& options, OnSelected onSelected) const;

 private:
  const items::LightweightEquipmentRepository& owned;
  const items::IEquipmentStateProvider& states;
};

}  // namespace character
