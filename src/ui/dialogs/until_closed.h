#pragma once

#include "engine/errors.h"
#include "engine/task/task.h"

namespace ui {

class BaseDialog;

// Completes when the dialog has closed. Cancelling the task removes the dialog.
engine::Task<> UntilClosed(std::shared_ptr<BaseDialog> dialog);

// Returns the player's choice when the dialog has closed. Throws Cancelled if it was removed without an answer.
template <class TDialog>
engine::Task<typename TDialog::Answer> AnswerOf(std::shared_ptr<TDialog> dialog) {
  co_await UntilClosed(dialog);
  if (!dialog->GivenAnswer()) throw engine::Cancelled();
  co_return *dialog->GivenAnswer();
}

}  // namespace ui
