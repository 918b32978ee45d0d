// Shows how full a storage is, and sells more slots for orbs.

#pragma once

#include "engine/task/task_owner.h"
#include "features/items/inventory/rules/actions/expansion_offer.h"

namespace items {

class InventoryExpansionDialogOpenButton;
class InventoryPossession;

class InventoryExpansionPresenter : public engine::TaskOwner {
 public:
  // `storage` must outlive it.
  InventoryExpansionPresenter(InventoryExpansionDialogOpenButton& button, const InventoryPossession& storage);

 private:
  ExpansionOffer Offer() const;
  engine::Task<> ExpandAsync();

  const InventoryPossession& storage;
};

}  // namespace items
