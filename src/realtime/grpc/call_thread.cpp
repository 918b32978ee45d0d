#include "realtime/grpc/call_thread.h"

#include <memory>
#include <thread>

#if __has_feature(thread_sanitizer)
#include <sanitizer/tsan_interface.h>
#endif

namespace realtime {

using Step = std::function<void(bool)>;

// gRPC's library isn't instrumented, so the thread sanitizer must be told that its queue hands a step to our thread.
#if __has_feature(thread_sanitizer)
static void HandOver(void* tag) { __tsan_release(tag); }
static void TakeOver(void* tag) { __tsan_acquire(tag); }
#else
static void HandOver(void*) {}
static void TakeOver(void*) {}
#endif

grpc::CompletionQueue& CallQueue() {
  // Never destroyed: a call may be under way when the process ends.
  static auto& queue = *[] {
    auto* const calls = new grpc::CompletionQueue;
    std::thread([calls] {
      void* tag = nullptr;
      for (bool ok = false; calls->Next(&tag, &ok);) {
        TakeOver(tag);
        (*std::unique_ptr<Step>(static_cast<Step*>(tag)))(ok);
      }
    }).detach();
    return calls;
  }();
  return queue;
}

void* Then(Step next) {
  void* const tag = new Step(std::move(next));
  HandOver(tag);
  return tag;
}

}  // namespace realtime
