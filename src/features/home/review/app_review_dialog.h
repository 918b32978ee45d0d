#pragma once

#include "engine/task/task.h"

namespace home {

// Asks the player for a review if it is due (rules/app_review.h). Done when the player has answered.
engine::Task<> ShowReview();

}  // namespace home
