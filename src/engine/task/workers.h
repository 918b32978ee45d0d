// The threads behind OnWorker (waits.h).

#pragma once

namespace engine {

// Blocks until all work that was given to them is done.
void WaitForWorkers();

}  // namespace engine
