// The pieces that the player has marked for sale, and what selling them gives. A piece that is locked, put into a deck
// or lost meanwhile loses its mark.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task.h"
#include "features/character/details/rules/equipment_detail_group.h"
#include "features/common/rewards/rules/bonus.h"
#include "features/items/equipment/rules/equipment_state.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace items {
class LightweightEquipmentRepository;
}  // namespace items

namespace character {

class EquipmentSaleSettings;

class EquipmentSale {
 public:
  static constexpr size_t SaleLimitCount = 40;

  struct Proceeds {
    uint64_t dodo = 0;        // the prices, and the coins among the recycling rewards
    common::Bonuses rewards;  // the other recycling rewards
  };

  EquipmentSale(const items::LightweightEquipmentRepository& owned, const items::IEquipmentStateProvider& states);

  static uint32_t GetSalePrice(const items::LightweightEquipment& equipment);  // 0 without a master row

  // False for locked pieces, favourites, and pieces in a deck.
  bool CanSale(const items::LightweightEquipment& equipment) const;
  // At the limit only marked pieces react.
  bool CanSelect(const items::LightweightEquipment& equipment) const;
  bool IsSelected(const items::LightweightEquipment& equipment) const;
  const items::EquipmentList& SaleEquipments() const { return marked; }
  uint64_t SalesPrice() const;
  Proceeds MakeReward() const;
  // The marks, or what may be marked, may have changed.
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }

  // Marks or unmarks it. Pieces with runes and those that can't be selected stay as they are.
  void Select(const items::EquipmentPtr& equipment);
  // Replaces the marks by the least valuable pieces of the group that the settings allow.
  void SelectFromSettings(EquipmentDetailGroup group, const EquipmentSaleSettings& settings);

  // Clears the marks and sends the sale. Gives what was received, the coins last.
  engine::Task<common::Bonuses> SellAsync();

 private:
  void DropUnsaleable();

  const items::LightweightEquipmentRepository& owned;
  const items::IEquipmentStateProvider& states;
  items::EquipmentList marked;
  rx::Subject<rx::Unit> changed;
  rx::CompositeDisposable subscriptions;
};

}  // namespace character
