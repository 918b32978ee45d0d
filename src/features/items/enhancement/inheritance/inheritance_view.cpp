#include "features/items/enhancement/inheritance/inheritance_view.h"

#include "features/items/enhancement/rules/enhancement.h"
#include "features/items/equipment/rules/user_equipment.h"

namespace items {

using app::Term;

void BlacksmithInheritanceView::Show(const puser::Equipment* source, const pmaster::Item* item, uint32_t ownedItems) {
  using State = MaterialView::State;
  if (source) {
    sourceSlot->Show(*source, EquipmentName(*source));
    sourceSlot->SetInfo(1, 1);
  } else {
    sourceSlot->ShowEmpty(Term("Blacksmith/InheritanceSource"));
  }
  sourceSlot->SetState(source ? State::Selected : State::Focus);

  if (!item) return inheritItemSlot->ShowEmpty(Term("Blacksmith/InheritanceItemLabel"));
  inheritItemSlot->Show(*item);
  inheritItemSlot->SetInfo(ownedItems, kRequiredInheritItemCount);
  inheritItemSlot->SetState(ownedItems >= kRequiredInheritItemCount ? State::Selected : State::Unavailable);
}

// Without a base the button is that of the enhancement, which a new base opens.
void BlacksmithInheritanceView::SetHasBase(bool hasBase) {
  SingleBaseView::SetHasBase(hasBase);
  Decision().SetLabel(hasBase ? Term("Blacksmith/InheritanceButtonLabel")
                              : Term("Blacksmith/ProficiencyLevelUpButtonLabel"));
}

}  // namespace items
