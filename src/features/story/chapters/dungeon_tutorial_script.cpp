/*
 * Wraps the usual battle entry so that a tutorial can wait for its outcome. An attempt ends in one
 * value on `completed`: true from Succeed, false from Error. The loop at the end points at the
 * battle button again after each false.
 */
#include "features/story/chapters/dungeon_tutorial_script.h"

#include "engine/task/waits.h"
#include "features/story/tutorials/screen/tutorial_screen.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace story {

void DungeonTutorialBattleEntryPresenter::Succeed(const battle::BattleArgsPtr& args) {
  completed.OnNext(true);
  presenter.Succeed(args);
}

void DungeonTutorialBattleEntryPresenter::Fail() {
  WillError();
  // WillError has hidden the tutorial by now. The false follows only from the dialog's OK, so the
  // loop can't point at the button behind the message.
  dialog = ui::Owned(ui::OpenOk(app::Term("Battle/FailedToEntry"), [this] { Error(); }));
}

void DungeonTutorialBattleEntryPresenter::WillError() {
  presenter.WillError();
  hideEvent.OnNext({});
}

void DungeonTutorialBattleEntryPresenter::Error() {
  showEvent.OnNext({});
  completed.OnNext(false);
}

engine::Task<> TakeUntilEntrySucceeded(TutorialScreen& screen,
                                       std::shared_ptr<const DungeonTutorialBattleEntryPresenter> presenter) {
  const auto button = ui::TutorialEventSystem::Get(ui::TutorialEvCode::DungeonStory_BattleButton);
  while (true) {
    // Set up before the button is offered, because a subject doesn't replay an outcome to late
    // subscribers.
    const engine::Task<bool> attempt = engine::FirstOf(presenter->ObserveCompleted());
    co_await screen.PointToAndWaitEvent(button, ScreenMask::Shape::Circle, engine::Anchor::UpperCenter);
    screen.HideAll();
    if (co_await attempt) co_return;
    co_await screen.Background().FadeIn();
  }
}

}  // namespace story
