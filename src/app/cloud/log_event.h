// Sends events about the player to the analytics service.

#pragma once

#include <cstdint>
#include <string_view>

namespace app {

void LogLevelUp(uint32_t level);
// Logs nothing until the player has reached the important missions.
void LogSceneTransition(std::string_view sceneName);

}  // namespace app
