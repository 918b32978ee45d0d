// One material that an operation needs: its icon, its name, and how many there are of how many.

#pragma once

#include "engine/ui/text.h"
#include "features/items/blacksmith/list/inventory_material_icon_view.h"

namespace items {

class MaterialView : public engine::Component {
 public:
  enum class State {
    Unavailable,  // greyed out; a tap on an item then says where to find it
    NoSelect,
    Focus,  // invites a tap
    Selected,
  };

  void Show(const pmaster::Item& item);
  void Show(const puser::Equipment& equipment, std::string name);
  void Show(const pmaster::Rune& rune);
  void ShowUnknown(const puser::Equipment& equipment, std::string name);  // what the result will reveal
  void ShowEmpty(std::string name);
  void SetInfo(uint32_t owned, uint32_t required);  // "12 / 5"; red when there are too few
  void SetCountText(std::string text, bool isShort = false);
  void SetState(State state);  // after Show

  rx::Observable<rx::Unit> OnClickObservable() const { return icon->ObserveClicked(); }
  rx::Observable<rx::Unit> ObserveLongPress() const { return icon->ObserveLongPressed(); }

 private:
  void ShowName(std::string name, bool hasIcon);

  engine::Ref<InventoryMaterialIconView> icon{this, "icon"};
  engine::Ref<engine::SceneObject> emptyRoot{this, "emptyRoot"}, unknownEffect{this, "unknownEffect"};
  engine::Ref<engine::SceneObject> focusFrame{this, "focusFrame"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, countText{this, "countText"};
};

}  // namespace items
