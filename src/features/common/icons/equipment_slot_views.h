// Places that hold a piece of equipment or are empty.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/plate.h"
#include "engine/ui/text.h"
#include "features/common/icons/equipment_icon_view.h"

namespace common {

struct EquipmentPositionIconSettings {
  static engine::SpritePtr Find(proto::EquipmentGroupPosition::Enum position);  // none for None
};

// A slot of a character's equipment.
class EquipmentSetIconView : public engine::Component {
 public:
  // The empty piece shows the empty marker, null shows nothing.
  void SetEquipment(const items::LightweightEquipment* equipment, bool isDispEquipmentBoost = false);
  void SetEquipment(const items::LightweightEquipment& equipment, bool isDispEquipmentBoost = false) {
    SetEquipment(&equipment, isDispEquipmentBoost);
  }
  EquipmentIconView& Icon() const { return *equipmentIconView; }
  rx::Observable<rx::Unit> ObserveClicked() const { return equipmentIconView->ObserveClicked(); }
  void ShowLockObject() { SetLocked(true); }
  void HideLockObject() { SetLocked(false); }
  void SetLocked(bool isLocked);

 private:
  engine::Ref<engine::SceneObject> emptyObject{this, "emptyObject"};
  engine::Ref<EquipmentIconView> equipmentIconView{this, "equipmentIconView"};
  engine::Ref<engine::SceneObject> lockObject{this, "lockObject", engine::Optional};
};

// A slot that the player fills: it can be tapped while it is empty too.
class EquipmentSelectionIconView : public EquipmentSetIconView {
 public:
  rx::Observable<rx::Unit> ObserveClicked() const;
  void EnableButton(bool isEnabled) { buttonMask->SetActive(!isEnabled); }
  void SetQuantityText(uint32_t quantity);

 private:
  engine::Ref<engine::Button> emptyButton{this, "emptyButton"};
  engine::Ref<engine::Text> quantityText{this, "quantityText"};
  engine::Ref<engine::SceneObject> buttonMask{this, "buttonMask"};
};

// A slot of a skin; one of them is being edited.
class EquipmentSkinIconView : public EquipmentSetIconView {
 public:
  void Activate(bool isActive) { selectFrame->SetActive(isActive); }
  rx::Observable<rx::Unit> ObserveCheckClicked() const { return checkButton->ObserveClick(); }

 private:
  engine::Ref<engine::SceneObject> selectFrame{this, "selectFrame"};
  engine::Ref<engine::Button> checkButton{this, "checkButton"};
};

// A piece with its place in a ranking.
class RankingIconView : public engine::Component {
 public:
  void SetRank(int rank);
  EquipmentIconView& EquipmentIcon() const { return *equipmentIcon; }

 private:
  engine::Ref<engine::Plate> rankingIcon{this, "rankingIcon"};
  engine::Ref<engine::Text> rankingText{this, "rankingText"};
  engine::Ref<EquipmentIconView> equipmentIcon{this, "equipmentIcon"};
};

}  // namespace common
