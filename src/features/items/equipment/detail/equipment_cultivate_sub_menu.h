// The fold-out menu of the equipment detail. Each entry leads to the blacksmith with the piece chosen.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/lists/recycle_prefab.h"

namespace items {

class LightweightEquipment;

class EquipmentCultivateSubMenuNodeView : public engine::Component {
 public:
  void Show(const std::string& name, engine::SpritePtr glyph, bool canEnable, bool isLocked);
  // Taps on the button or on its lock.
  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick().Merge(lockButton->ObserveClick()); }

 private:
  engine::Ref<engine::Button> button{this, "button"}, lockButton{this, "lockButton"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> label{this, "label"};
};

class EquipmentCultivateSubMenuView : public engine::Component {
 public:
  // The menu starts closed. It is hidden for skins, and without `enableMenu`.
  rx::Disposable Connect(const LightweightEquipment& equipment, bool enableMenu);

 private:
  void Created() override;
  void Disabled() override { backKey.Clear(); }
  void Switch(bool isOpen);

  engine::Ref<engine::Button> openButton{this, "openButton"};
  engine::Ref<engine::SceneObject> menu{this, "menu"};
  engine::Ref<engine::Button> backgroundButton{this, "backgroundButton"}, closeButton{this, "closeButton"};
  engine::Nested<ui::RecyclePrefab<EquipmentCultivateSubMenuNodeView>> nodes{this, "nodes"};
  rx::SerialDisposable backKey, fading;
};

}  // namespace items
