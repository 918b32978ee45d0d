// Shows the stack that the player tapped in the inventory's rune panel, and offers to sell from it.

#pragma once

#include <optional>

#include "engine/scene/component.h"
#include "features/items/inventory/rules/inventory_category.h"
#include "features/items/inventory/rules/stacked_rune.h"

namespace items {

class InventoryRuneDetailView;

class SelectRunePresenter : public engine::TaskOwner {
 public:
  // Sells some runes of a stack.
  using Sell = std::function<engine::Task<>(StackedRune)>;

  // `tappedCategory` is that of the list in which the player last tapped an icon.
  SelectRunePresenter(InventoryRuneDetailView& view, const rx::Observable<StackedRune>& tappedStacks,
                      const rx::Observable<InventoryCategory>& tappedCategory, Sell sell);

  // Shows what has become of the selected stack, such as after a sale.
  void FollowStock(const StackedRuneList& stacks);
  void Deselect() { Select({}); }

 private:
  void Select(std::optional<StackedRune> stack);

  engine::Weak<InventoryRuneDetailView> view;
  Sell sell;
  std::optional<StackedRune> selectedStackedRune;
};

}  // namespace items
