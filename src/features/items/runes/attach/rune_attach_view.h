// The rune slots of the base. Its decision button fills the empty ones.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/equipment/runes/rune_slot_view.h"
#include "ui/values/value_views.h"

namespace items {

// Gives access to the rune slots by index and passes on the clicks of the button that detaches
// all. What the slots show comes in through SetEquipment(), together with the rune table. An index
// must be below kRuneSlotCount, the number of views that `slots` is bound with.
class BlacksmithRuneAttachView : public SingleBaseView {
 public:
  void SetEquipment(const puser::Equipment& equipment, const RuneTable& runes);
  void SetHasBase(bool hasBase) override;

  RuneSlotView& Slot(int index) const { return *slots[index]; }
  rx::Observable<rx::Unit> ObserveDetachAllClicked() const { return allDetachButton->ObserveClick(); }

 private:
  void Started() override;

  engine::RefList<RuneSlotView> slots{this, "slots", kRuneSlotCount};
  engine::Ref<engine::Button> allDetachButton{this, "allDetachButton"};
  engine::Ref<ui::CampaignDiscountFlagView> boostCampaignRoot{this, "boostCampaignRoot"};
};

}  // namespace items
