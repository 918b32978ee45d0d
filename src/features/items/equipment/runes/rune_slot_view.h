// One rune slot of a piece of equipment: by itself, and as a row with the rune's stats.

#pragma once

#include "engine/ui/button.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/runes/rune_details_view.h"

namespace items {

class RuneSlotView : public engine::Component {
 public:
  // A locked slot shows no rune, even if it holds one.
  void Setup(const EquipmentRune& slot, bool isLock, bool isExRune);
  void SetActiveExSlotFrame(bool isActive) { exSlotTypeFrame->SetActive(isActive); }
  void Hide();  // keeps its place in the layout

  rx::Observable<std::shared_ptr<const puser::Rune>> ObserveClick() const;  // on the rune
  rx::Observable<rx::Unit> ObserveLock() const;  // never emits when the layout leaves the lock's button out

 private:
  engine::Ref<engine::Plate> slotTypeFrame{this, "slotTypeFrame"};
  engine::Ref<engine::SceneObject> exSlotTypeFrame{this, "exSlotTypeFrame"};
  engine::Ref<common::RuneIconView> runeIconView{this, "runeIconView"};
  engine::Ref<engine::SceneObject> lockRoot{this, "lockRoot"};
  engine::Ref<engine::Button> lockButton{this, "lockButton", engine::Optional};
  std::shared_ptr<const puser::Rune> rune;
};

class RuneDetailView : public engine::Component {
 public:
  void SetRune(const EquipmentRune& slot, bool isLock, bool isExRune);
  RuneSlotView& Slot() const { return *runeSlotView; }

 private:
  engine::Ref<RuneSlotView> runeSlotView{this, "runeSlotView"};
  engine::Ref<RuneDetailsView> runeDetails{this, "runeDetails"};
  engine::Ref<engine::Text> slotText{this, "slotText"};  // in place of the details
};

}  // namespace items
