// One attempt to watch a video for a reward. True when it was watched to its end.

#pragma once

#include "engine/task/task.h"

namespace engine {
class RewardedVideo;
}

namespace app {

engine::Task<bool> WatchVideo(engine::RewardedVideo& video);

}  // namespace app
