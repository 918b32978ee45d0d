// One entry of a collective sale: a stack of an item, or the runes of a stack that may be sold.

#pragma once

#include <optional>

#include "features/items/inventory/rules/item.h"
#include "features/items/inventory/rules/stacked_rune.h"

namespace items {

// The runes that are neither locked nor attached. None when there are none, or when the kind has no price.
std::optional<StackedRune> SellableRunes(const StackedRune& stack);

struct CollectiveSaleSlot {
  static CollectiveSaleSlot CreateByItem(const Item& item);
  static std::optional<CollectiveSaleSlot> CreateByStackedRune(const StackedRune& stack);  // see SellableRunes

  // A change of order can stack runes differently, so slots with any rune in common count as the same.
  bool IsSameAs(const CollectiveSaleSlot& other) const;
  bool IsWarningTarget() const;  // an event item or a rare growth material
  std::string Name() const;

  std::optional<Item> item = {};  // exactly one of the two
  std::optional<StackedRune> runes = {};
  uint64_t price = 0;
  proto::Rarity::Enum rarity = proto::Rarity::None;
};
using CollectiveSaleSlots = std::vector<CollectiveSaleSlot>;

}  // namespace items
