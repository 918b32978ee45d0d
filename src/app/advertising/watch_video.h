// Shows one video for a reward. Returns true if the player watched it to the end.

#pragma once

#include "engine/task/task.h"

namespace engine {
class RewardedVideo;
}

namespace app {

engine::Task<bool> WatchVideo(engine::RewardedVideo& video);

}  // namespace app
