// The slot of the base: its icon, its name and a button that takes it out again.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/items/blacksmith/list/inventory_material_icon_view.h"

namespace items {

class DisplayItem : public engine::Component {
 public:
  void Load(const puser::Equipment& equipment, EquipmentState state = EquipmentState::Free);
  void Load(const pmaster::Rune& rune);
  void Unload();

  // By the button or by the icon.
  rx::Observable<rx::Unit> ObserveRemoveClicked() const {
    return icon->ObserveClicked().Merge(removeButton->ObserveClick());
  }
  rx::Observable<rx::Unit> ObserveLongPress() const { return icon->ObserveLongPressed(); }

 private:
  void SetFilled(bool isFilled);

  engine::Ref<InventoryMaterialIconView> icon{this, "icon"};
  engine::Ref<engine::SceneObject> unselectedRoot{this, "unselectedRoot"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Button> removeButton{this, "removeButton"};
};

}  // namespace items
