// The threads that OnWorker (waits.h) uses.

#pragma once

namespace engine {

// Blocks until the workers have finished all their work.
void WaitForWorkers();

}  // namespace engine
