// A storage's used slots and capacity, on the button that enlarges it.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/items/inventory/inventory_possession_view.h"

namespace items {

class InventoryExpansionDialogOpenButton : public engine::Component {
 public:
  InventoryPossessionView& Possession() const { return *possessionView; }
  void SetExpandable(bool isExpandable) {
    button->SetInteractable(isExpandable);
    plus->SetActive(isExpandable);
  }
  rx::Observable<rx::Unit> ObserveClicked() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<InventoryPossessionView> possessionView{this, "possessionView"};
  engine::Ref<engine::SceneObject> plus{this, "plus"};
};

}  // namespace items
