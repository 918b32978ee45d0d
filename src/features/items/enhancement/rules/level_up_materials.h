// Level-up items: which of them suit a piece, and which to take for an amount of experience.
//
// The arithmetic is the server's: quotients in single precision, products in 32 bits.

#pragma once

#include <limits>

#include "features/items/blacksmith/rules/item_selection.h"
#include "master/master_data.h"

namespace pmaster {
class Item;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

class LevelUpMaterialSelection {
 public:
  explicit LevelUpMaterialSelection(const puser::Equipment& base);
  // For a batch: only items that suit this piece too.
  void KeepUsableFor(const puser::Equipment& piece);

  const master::List<pmaster::Item>& Materials() const { return materials; }  // in the order of the table
  master::RowPtr<pmaster::Item> Representative() const;                       // whose picture stands for them all

  uint32_t TotalExp(const ItemQuantities& chosen) const;  // other items count nothing

  // Adds owned items to `chosen`, the cheapest first, until `need` more experience is covered or `slots` units are
  // chosen. Units that a dearer item made redundant are handed back. Returns the experience that is still missing.
  int64_t Fill(ItemQuantities& chosen, int64_t need, int64_t slots = std::numeric_limits<int32_t>::max()) const;
  void AutoSelect(BlacksmithItemSelection& selection, int64_t slots, int64_t need) const;

 private:
  master::List<pmaster::Item> materials;
};

// How many units cover that much experience; 0 for an item that gives none.
uint32_t UnitsFor(const pmaster::Item& item, int64_t exp);

}  // namespace items
