// Threads for pictures that a frame waits for. The workers of OnWorker may be busy with models or music for long.

#pragma once

#include <functional>

namespace engine {

// `draw` must not throw.
void RunOnDrawingThread(std::function<void()> draw);

}  // namespace engine
