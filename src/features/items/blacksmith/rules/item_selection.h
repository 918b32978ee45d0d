// How many of each item the player has chosen as material.

#pragma once

#include <cstdint>
#include <map>

#include "engine/rx/subject.h"

namespace items {

using ItemQuantities = std::map<uint32_t, uint32_t>;  // by master id
uint32_t QuantityOf(const ItemQuantities& quantities, uint32_t id);
uint32_t TotalOf(const ItemQuantities& quantities);

uint32_t OwnedQuantity(uint32_t itemId);

class BlacksmithItemSelection {
 public:
  // Never more than the player owns. Returns what it stored.
  uint32_t SetItemQuantity(uint32_t itemId, uint32_t quantity);
  void Assign(const ItemQuantities& chosen);
  void Clear() { Assign({}); }

  uint32_t GetItemQuantity(uint32_t itemId) const { return QuantityOf(quantities, itemId); }
  bool IsSelected(uint32_t itemId) const { return quantities.contains(itemId); }
  uint32_t GetTotalQuantity() const { return TotalOf(quantities); }
  const ItemQuantities& Quantities() const { return quantities; }  // none of them is 0

  rx::Observable<rx::Unit> ObserveSelection() const { return changed; }  // after each change

 private:
  ItemQuantities quantities;
  rx::Subject<rx::Unit> changed;
};

}  // namespace items
