// The threads of OnWorker and RunOnWorker (waits.h), and those for urgent work.

#pragma once

#include <functional>

namespace engine {

// Runs work that a frame waits for; it must not throw. The other workers may be busy with models or music for long.
void RunOnUrgentWorker(std::function<void()> work);

// Blocks until all workers have finished their work.
void WaitForWorkers();

}  // namespace engine
