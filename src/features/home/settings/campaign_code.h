#pragma once

#include <string>

#include "engine/task/task.h"

namespace home {

// Hands a code to the server and tells the player what came of it.
engine::Task<> UseCampaignCode(std::string code);

}  // namespace home
