/*
 * Connects the possession state of one character to its view and to the controller that runs a
 * release. While the controller is idle, additions and removals go straight to the view. While it
 * plays they are dropped, and on completion the view is redrawn from the full slot list, which
 * makes up for them. For a character with another job nothing is bound and the view isn't shown.
 */
#include "features/battle/commands/possession/possession_presenter.h"

#include "engine/rx/time.h"
#include "features/battle/commands/possession/possession_view.h"
#include "features/battle/commands/rules/possession_controller.h"

namespace battle {

PossessionPresenter::PossessionPresenter(const rx::Observable<DeckPtr>& playerDeck, PossessionView& view,
                                         PossessionController& controller)
    : view(view), controller(controller) {
  subscriptions << playerDeck.First().Subscribe([this](const DeckPtr& supplied) {
    // The bindings refer to the status inside this deck, so the deck is held here.
    deck = supplied;
    if (IsShowJob(deck->ActiveCharacter())) Bind(deck->ActiveCharacter().possession);
  });
}

bool PossessionPresenter::IsShowJob(const BattleCharacterData& character) {
  constexpr uint32_t kPossessionJobId = 12;
  return character.jobId == kPossessionJobId;
}

void PossessionPresenter::Bind(const PossessionStatus& status) {
  const auto isIdle = [this](const auto&) { return !controller.IsPlaying(); };
  subscriptions << status.ObserveAdd().Where(isIdle).Subscribe(
      [this](const PossessionData& added) { view.OnPossessionAdd(added.index, added.type); });
  // Waits for one frame, because a release removes the slots just before it begins. The slot may have been filled
  // again.
  subscriptions << status.ObserveRemove().DelayFrame(1).Where(isIdle).Subscribe([this, &status](int index) {
    // The idle check comes after the delay, so a removal is also dropped if a release began within
    // that frame.
    if (status.Clients().at(static_cast<size_t>(index)) == PossessionType::None) view.OnPossessionRemove(index);
  });
  // The released types are drawn before the controller starts, so the icons are filled when the
  // effects begin.
  subscriptions << status.ObserveRelease().Where(isIdle).Subscribe([this](const PossessionReleaseData& release) {
    view.OnPossessionReleaseReserve(release.possessions);
    controller.Invoke(release.interval);
  });
  // Not limited to idle times, so a sync also reaches the controller in the middle of a release.
  subscriptions << status.ObserveSync().Subscribe([this](const auto&) { controller.Reset(); });
  subscriptions << controller.ObservePlay().Subscribe([this](rx::Unit) { view.OnPossessionRelease(); });
  subscriptions << controller.ObserveComplete().Subscribe(
      [this, &status](rx::Unit) { view.OnPossessionSync(status.Clients()); });
  view.Show();
}

}  // namespace battle
