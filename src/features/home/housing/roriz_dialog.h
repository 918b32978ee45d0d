// Opens the dialogs of the player's room.

#pragma once

#include "ui/dialogs/open_closable.h"
#include "ui/dialogs/until_closed.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace home {

// Returns the dialog's result. Cancelling the task closes the dialog. `shown` is sent to tutorials once it is open.
template <class TView>
engine::Task<typename TView::Result> RunRorizDialog(ui::DialogSetup<TView> setup,
                                                    ui::TutorialEvCode::Enum shown = ui::TutorialEvCode::None) {
  typename ui::ClosableDialog<TView>::Builder builder(ui::ResidentView<TView>(), std::move(setup));
  if (shown != ui::TutorialEvCode::None) builder.SetShowedAction([shown] { ui::TutorialEventSystem::Notify(shown); });
  return ui::AnswerOf(builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow());
}

}  // namespace home
