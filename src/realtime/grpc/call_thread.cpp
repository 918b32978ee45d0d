#include "realtime/grpc/call_thread.h"

#include <memory>
#include <thread>

namespace realtime {

using Step = std::function<void(bool)>;

grpc::CompletionQueue& CallQueue() {
  // Never destroyed: a call may be under way when the process ends.
  static auto& queue = *[] {
    auto* const calls = new grpc::CompletionQueue;
    std::thread([calls] {
      void* tag = nullptr;
      for (bool ok = false; calls->Next(&tag, &ok);) (*std::unique_ptr<Step>(static_cast<Step*>(tag)))(ok);
    }).detach();
    return calls;
  }();
  return queue;
}

void* Then(Step next) { return std::make_unique<Step>(std::move(next)).release(); }

}  // namespace realtime
