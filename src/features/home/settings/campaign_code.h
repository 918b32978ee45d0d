#pragma once

#include <string>

#include "engine/task/task.h"

namespace home {

// Sends a campaign code to the server and shows the result.
engine::Task<> UseCampaignCode(std::string code);

}  // namespace home
