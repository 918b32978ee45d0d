// The thread that processes all gRPC calls of this folder.

#pragma once

#include <grpcpp/completion_queue.h>

#include <functional>

namespace realtime {

grpc::CompletionQueue& CallQueue();

// Returns the tag for an asynchronous gRPC operation. `next` is called on the call thread when the operation is done,
// with `ok` false if it failed; its captures live until then.
void* Then(std::function<void(bool ok)> next);

}  // namespace realtime
