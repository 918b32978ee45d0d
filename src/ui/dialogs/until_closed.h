#pragma once

#include "engine/task/task.h"

namespace ui {

class BaseDialog;

// Whoever drops the task takes the dialog away.
engine::Task<> UntilClosed(std::shared_ptr<BaseDialog> dialog);

}  // namespace ui
