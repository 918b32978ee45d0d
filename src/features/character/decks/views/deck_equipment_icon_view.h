// One slot of a main or sub deck: filled, empty or locked.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/character/decks/rules/deck_fields.h"
#include "features/common/icons/equipment_icon_view.h"

namespace character {

// A slot and what it holds, which may be the empty piece.
struct DeckEditEvent {
  int lineIndex = 0;
  DeckCategory category = proto::EquipmentGroupCategory::Weapon;
  int slotIndex = 0;  // of a sub deck
  items::EquipmentPtr equipment = items::LightweightEquipment::Empty();
};

struct DeckViewOptions {
  bool isEditable = true;
  bool isDispEquipmentBoost = true;
};

class DeckEquipmentIconView : public engine::Component {
 public:
  void SetSlot(const DeckEditEvent& shown, const DeckViewOptions& options,
               common::EquipmentIconSize size = common::EquipmentIconSize::M);
  void SetLock(const std::string& text);                            // until the next SetSlot
  void SetBadge(bool isShown) { badgeObject->SetActive(isShown); }  // a tap hides it

  rx::Observable<DeckEditEvent> ObserveClicked() const;
  rx::Observable<items::EquipmentPtr> ObserveLongPressed() const;  // of filled slots only

 private:
  engine::Ref<common::EquipmentIconView> equipmentIconView{this, "equipmentIconView"};
  engine::Ref<engine::Button> emptyButton{this, "emptyButton"};
  engine::Ref<engine::SceneObject> emptyPlusObject{this, "emptyPlusObject"};
  engine::Ref<engine::SceneObject> lockObject{this, "lockObject"}, badgeObject{this, "badgeObject"};
  engine::Ref<engine::Text> lockText{this, "lockText"};
  DeckEditEvent slot;
};

}  // namespace character
