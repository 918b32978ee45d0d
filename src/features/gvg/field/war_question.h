// Questions that make sense only while the war goes on.

#pragma once

#include <string>

#include "engine/task/task.h"

namespace gvg {

// Returns whether the player agrees. If the war ends meanwhile, its result replaces the question.
engine::Task<bool> ConfirmDuringWar(std::string question);

}  // namespace gvg
