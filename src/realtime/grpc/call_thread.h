// The one thread on which calls to the streaming services go on, step by step. For the sources of this folder.

#pragma once

#include <grpcpp/completion_queue.h>

#include <functional>

namespace realtime {

grpc::CompletionQueue& CallQueue();

// What an operation is given to tell that it is done, on that thread; `ok` is false if it failed. Whatever `next` holds
// lives until then.
void* Then(std::function<void(bool ok)> next);

}  // namespace realtime
