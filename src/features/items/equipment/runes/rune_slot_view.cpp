/*
 * Draws a rune slot as locked, empty or filled, alone or beside the rune's details. ShowsRune
 * makes that decision for both views, so the icon and the details can't disagree. RuneDetailView
 * passes its arguments on to its RuneSlotView, then chooses between details and a line of text.
 */
#include "features/items/equipment/runes/rune_slot_view.h"

#include "app/text/localized_format_string.h"
#include "engine/rx/sources.h"
#include "engine/text/names.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

// Needs both the player's record and the master row, because the callers dereference both once
// this is true.
bool ShowsRune(const EquipmentRune& slot, bool isLock) { return slot.userRune && slot.masterRune && !isLock; }

}  // namespace

void RuneSlotView::Setup(const EquipmentRune& slot, bool isLock, bool isExRune) {
  // Kept even when the slot is locked or its icon hidden; ObserveClick hands out this record.
  rune = slot.userRune;
  runeIconView->SetActive(ShowsRune(slot, isLock));
  if (ShowsRune(slot, isLock)) {
    auto data = common::RuneIconData::From(*slot.masterRune);
    data.isProtected = rune->is_protected() == 1;
    data.isEquipped = rune->is_equipped() != 0;
    runeIconView->SetIconData(data);
  }
  lockRoot->SetActive(isLock);
  // Exactly one of the lock and the two frames is on: a locked extra slot shows just the lock, an
  // unlocked one just the extra frame.
  exSlotTypeFrame->SetActive(isExRune && !isLock);
  slotTypeFrame->Object().SetActive(!isExRune && !isLock);
  slotTypeFrame->SetColor(common::RuneColorMapping::GetSlotColor(slot.slotType));
}

void RuneSlotView::Hide() {
  runeIconView->SetActive(false);
  lockRoot->SetActive(false);
  slotTypeFrame->Object().SetActive(false);
  exSlotTypeFrame->SetActive(false);
}

rx::Observable<std::shared_ptr<const puser::Rune>> RuneSlotView::ObserveClick() const {
  // The rune is read at the moment of the click, so one subscription stays right across later
  // calls to Setup.
  return runeIconView->ObserveClicked().Where([this](auto) { return rune != nullptr; }).Select([this](auto) {
    return rune;
  });
}

rx::Observable<rx::Unit> RuneSlotView::ObserveLock() const {
  return lockButton ? lockButton->ObserveClick() : rx::Never<rx::Unit>();
}

void RuneDetailView::SetRune(const EquipmentRune& slot, bool isLock, bool isExRune) {
  runeSlotView->Setup(slot, isLock, isExRune);
  const bool showsRune = ShowsRune(slot, isLock);
  runeDetails->Object().SetActive(showsRune);
  slotText->Object().SetActive(!showsRune);
  // Passes only the level, so the rune's options aren't listed here.
  if (showsRune) return runeDetails->Setup(*slot.masterRune, slot.userRune->level());
  // The enumerator's name is part of the text key, so renaming a slot type also needs a new key in
  // the texts.
  const std::string kind = isExRune ? app::Term("RuneSlot/Extra")
                                    : app::Term(engine::Format("RuneSlot/{0}", engine::EnumName(slot.slotType)));
  slotText->SetText(isLock ? app::Term("RuneSlot/Locked", kind) : app::Term("RuneSlot/Empty", kind));
}

}  // namespace items
