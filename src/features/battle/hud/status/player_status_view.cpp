/*
 * Binds a party member's panel to a battle deck. Setup ends the subscriptions to the previous deck
 * and fills the slots and marks; after that, observers of the deck keep the active slot, the AI
 * icon and the marks of the bosses current. The clicks and long presses of the slots are merged
 * into one stream each, so callers need not know which slot was touched.
 */
#include "features/battle/hud/status/player_status_view.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/text/format.h"
#include "features/battle/hud/rules/beginner.h"
#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

PlayerStatusView& PlayerStatusView::Setup(const BattleDeckData& deck) {
  // Has to come first. The steps below add their subscriptions to binding, and those of an earlier
  // deck would otherwise go on changing the same slots.
  binding.Clear();
  conditionIcon->Setup();
  conditionPopup->Setup(deck.IsPlayer());
  SetupSlots(deck);
  SetupHateMarks(deck);
  beginnerIcon->SetActive(IsBeginner(deck));
  binding << deck.isAI.Observe().Subscribe([this](bool isAI) { aiIcon->SetActive(isAI); });
  if (passiveSkillNotification) passiveSkillNotification->SetActive(deck.IsPlayer());
  return *this;
}

void PlayerStatusView::SetupSlots(const BattleDeckData& deck) {
  for (size_t i = 0; i < characterStatuses.size(); ++i) {
    const auto slot = characterStatuses[i];
    if (const auto character = deck.TryFindCharacter(static_cast<int>(i))) {
      slot->Setup(*character);
      // The slot and its index are captured by value because both end with the loop pass, while
      // the subscription lives on. An active index of 1 makes slot 1 current and slots 0 and 2
      // not.
      binding << deck.activeIndex.Observe().Subscribe(
          [slot, i](uint8_t activeIndex) { slot->SetCurrentCharacter(activeIndex == i); });
    } else {
      slot->SetupBlank();
    }
    // Comes after Setup or SetupBlank, which set the blank flag that SetActive checks. An empty
    // slot therefore stays hidden unless its layout allows it.
    slot->SetActive(true);
  }
  if (!deck.IsPlayer()) return;  // the slots of other players are too narrow for the marks
  binding << deck.activeIndex.Observe().Subscribe([this](uint8_t activeIndex) {
    // Switches on as many indents as there are slots before the active one: none for index 0, one
    // for index 1, both for index 2.
    for (size_t i = 0; i < indents.size(); ++i) indents[i]->SetActive(i < activeIndex);
  });
}

void PlayerStatusView::SetupHateMarks(const BattleDeckData& deck) {
  // Clears marks left from an earlier deck; from here on only the two observers below change them.
  for (const auto mark : bossHateTarget) mark->SetActive(false);
  binding << deck.recieveTarge.ObserveBossHateTargetOn().Subscribe(
      [this](int boss) { bossHateTarget[static_cast<size_t>(boss)]->Restart(); });
  binding << deck.recieveTarge.ObserveBossHateTargetOff().Subscribe([this](int boss) {
    // The mark may be destroyed first if the client is closed during a battle.
    if (const auto mark = bossHateTarget[static_cast<size_t>(boss)]) mark->SetActive(false);
  });
}

PlayerCharacterStatusView& PlayerStatusView::Slot(uint8_t index) const {
  // The index is unsigned, so the upper bound is the only one to check. With three slots, 2 is the
  // last valid index and 3 throws.
  if (index >= characterStatuses.size()) {
    throw engine::ArgumentOutOfRange(
        engine::Format("Character index is out of range. index:{0}, renge:{1}.", int{index}, characterStatuses.size()),
        "index");
  }
  return *characterStatuses[index];
}

rx::Observable<rx::Unit> PlayerStatusView::ObserveClick() const {
  // Never emits nothing and does not complete, which makes it a neutral start for merging. With no
  // slots the result is simply silent.
  auto clicks = rx::Never<rx::Unit>();
  for (const auto slot : characterStatuses) clicks = clicks.Merge(slot->ObserveClick());
  return clicks;
}

rx::Observable<rx::Unit> PlayerStatusView::ObserveLongPress() const {
  auto presses = rx::Never<rx::Unit>();
  for (const auto slot : characterStatuses) presses = presses.Merge(slot->ObserveLongPress());
  return presses;
}

bool PlayerStatusView::HasNotifications() const {
  // Logs the missing view and returns false, so the two callers below do nothing in a panel
  // without notices.
  if (!passiveSkillNotification) engine::LogError("PassiveSkillNotificationView is null.");
  return static_cast<bool>(passiveSkillNotification);
}

void PlayerStatusView::PopPassiveSkillNotification(uint32_t passiveId, uint32_t equipmentId) {
  if (HasNotifications()) passiveSkillNotification->Pop(passiveId, equipmentId);
}

void PlayerStatusView::SetPassiveSkillNotificationThinner(bool isThin) {
  if (HasNotifications()) passiveSkillNotification->SetThinner(isThin);
}

}  // namespace battle
