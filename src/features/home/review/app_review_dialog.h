#pragma once

#include "engine/task/task.h"

namespace home {

// Asks the player for a review if the moment has come (rules/app_review.h says when), and ends with the answer.
engine::Task<> ShowReview();

}  // namespace home
