// The tutorial step that leads from the story screen into a battle.

#pragma once

#include "features/battle/entry/battle_entry_presenter.h"
#include "features/story/tutorials/visibility_handlers.h"

namespace story {

class TutorialScreen;

// Reports to a tutorial how each attempt to enter a battle ends, and hides the tutorial while a failure is shown.
class DungeonTutorialBattleEntryPresenter final : public battle::IBattleEntryPresenter, public IVisibilityHandler {
 public:
  void Start() override { presenter.Start(); }
  void Succeed(const battle::BattleArgsPtr& args) override;
  void Fail() override;
  void WillError() override;
  void Error() override;

  rx::Observable<rx::Unit> ObserveShow() const override { return showEvent; }
  rx::Observable<rx::Unit> ObserveHide() const override { return hideEvent; }
  // Emits whether the entry succeeded, once the player has closed the outcome.
  rx::Observable<bool> ObserveCompleted() const { return completed; }

 private:
  battle::BattleEntryPresenter presenter;
  rx::Subject<rx::Unit> showEvent, hideEvent;
  rx::Subject<bool> completed;
  rx::SerialDisposable dialog;
};

// Points at the battle button again and again, until an entry succeeds.
engine::Task<> TakeUntilEntrySucceeded(TutorialScreen& screen,
                                       std::shared_ptr<const DungeonTutorialBattleEntryPresenter> presenter);

}  // namespace story
