// Fills the item panel and runs its actions, one at a time. The panel follows the stored data, so a refused request
// leaves it as it was.

#pragma once

#include "engine/task/task_owner.h"
#include "features/items/inventory/item_panel/select_item_dialog_view.h"

namespace common {
class JobLvUpView;
}

namespace items {

class InventoryModel;

class SelectItemPresenter : public engine::TaskOwner {
 public:
  SelectItemPresenter(SelectItemDialogView& view, common::JobLvUpView& jobLevelUpView, const InventoryModel& inventory,
                      const rx::Observable<rx::Unit>& batchOpenClicked);

  // Instead of a box whose contents don't fit, the player sees which storage is full.
  void Select(const Item& item);

 private:
  void FollowQuantity(uint32_t owned);
  engine::Task<> Perform(ItemAction action);
  engine::Task<> Open(const Item& box) const;
  engine::Task<> OpenAll();
  engine::Task<> Use(Item item);

  engine::Weak<SelectItemDialogView> view;
  engine::Weak<common::JobLvUpView> jobLevelUpView;
  const InventoryModel& inventory;
  const BoxOpenMaxQuantityProvider maxQuantityProvider;
  std::optional<uint32_t> lastOwned;  // of the shown item, in all its stacks
  rx::SerialDisposable following, dialog;
};

}  // namespace items
