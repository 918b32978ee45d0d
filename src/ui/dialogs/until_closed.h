#pragma once

#include "engine/errors.h"
#include "engine/task/task.h"

namespace ui {

class BaseDialog;

// Whoever drops the task takes the dialog away.
engine::Task<> UntilClosed(std::shared_ptr<BaseDialog> dialog);

// What the player chose, once the dialog has closed. Throws Cancelled if it was removed without an answer.
template <class TDialog>
engine::Task<typename TDialog::Answer> AnswerOf(std::shared_ptr<TDialog> dialog) {
  co_await UntilClosed(dialog);
  if (!dialog->GivenAnswer()) throw engine::Cancelled();
  co_return *dialog->GivenAnswer();
}

}  // namespace ui
