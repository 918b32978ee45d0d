/*
 * Shows one content as a card and keeps it current. Show stores the content with its callback and
 * fills in what doesn't change, while the timer and the marks are drawn apart, because an unlock
 * or the clock can alter them. Subscriptions made in Created outlast a change of content; those in
 * bindings don't.
 */
#include "features/dungeons/menu/top/dungeon_view.h"

#include "app/text/localized_format_string.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace dungeons {

void DungeonView::Created() {
  subscriptions << dungeonButton->ObserveClick().Subscribe([this](auto) {
    // A click before the first Show has no content to report and does nothing.
    if (content) select(content);
  });
  subscriptions << dungeonLock->LockObservable().Subscribe(
      [this](auto) { common::ShowLockCondition(content->Name(), content->Lock()->GetConditionText()); });
  // Timer and marks both depend on the lock, so both are redrawn at once and don't wait for the
  // clock.
  subscriptions << dungeonLock->UnlockObservable().Subscribe([this](auto) {
    ShowTimer();
    ShowMarks();
  });
}

void DungeonView::Show(ContentPtr value, bool isTutorialTarget, std::function<void(const ContentPtr&)> onSelected) {
  content = std::move(value);
  select = std::move(onSelected);
  nameText->SetText(content->Name());
  descriptionText->SetText(content->Description());
  dungeonImage->SetAssetPath(content->AssetPath());
  dungeonLock->SetLock(content->Lock());

  ShowTimer();
  // The card can be shown again with another content. Without this, clock subscriptions would pile
  // up and a tutorial could still point at a card that now shows something else.
  bindings.Clear();
  bindings << DungeonClock::ClockObservable().Subscribe([this](auto) { ShowMarks(); });
  if (!isTutorialTarget) return;
  using ui::TutorialEventMaker;
  bindings << TutorialEventMaker::BindToButton(*dungeonButton, ui::TutorialEvCode::DungeonTop_Node);
  bindings << TutorialEventMaker::BindToButton(dungeonButton->Rectangle(), dungeonLock->Button(),
                                               ui::TutorialEvCode::DungeonTop_NodeLock);
}

void DungeonView::ShowTimer() {
  // A locked content hands over a default timer instead of its own.
  timerView->SetDungeonTimer(content->Lock()->IsUnlocked() ? content->Timer() : DungeonTimer(),
                             content->IsLockByDungeonTimer());
}

void DungeonView::ShowMarks() {
  const bool isOpen = content->Lock()->IsUnlocked();
  const auto event = content->Event();
  const auto& fever = content->Fever();
  // The card can be clicked only once the content is unlocked; until then the lock view takes the
  // taps.
  dungeonButton->SetInteractable(isOpen);
  badgeObj->SetActive(isOpen && content->IsShowBadge());
  boostIconObj->SetActive(isOpen && content->Boost().IsBoost());
  eventAreaFrameObj->SetActive(isOpen && event.IsInEventArea());
  eventMonsterIconObj->SetActive(isOpen && (event.IsInEventMonster() || event.IsInEventExtra()));
  // Not every content has a fever, so it is tested before its timer is read.
  dropRateObj->SetActive(isOpen && fever && fever->timer.IsInTime());
  if (fever) dropRateText->SetText(app::Term("Dungeon/FeverDodoRate", fever->times));
}

}  // namespace dungeons
