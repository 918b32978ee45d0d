// What the client tells the analytics service about the player.

#pragma once

#include <cstdint>
#include <string_view>

namespace app {

void LogLevelUp(uint32_t level);
// Nothing before the player has come as far as the important missions.
void LogSceneTransition(std::string_view sceneName);

}  // namespace app
