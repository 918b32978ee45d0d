// Sends the API's requests one after another: the next one begins when the one before has ended for good, with its
// dialogs and repetitions. A soft reset ends them all.

#pragma once

#include <functional>
#include <memory>

#include "app/singleton.h"
#include "engine/task/task.h"

namespace net {

class NetworkDispatcher : public app::Singleton<NetworkDispatcher> {
 public:
  using Request = std::function<engine::Task<>()>;

  NetworkDispatcher();
  ~NetworkDispatcher();

  // Disposing what these give ends the request, or takes it out of the queue.
  rx::Disposable Enqueue(Request request);
  // Beside the queue.
  rx::Disposable Start(Request request);

  // Whether a request waits or runs, those in the background included.
  bool IsBusy() const { return unfinished > 0; }

 private:
  class Queue;
  static engine::Task<> InTurn(std::shared_ptr<Queue> queue, Request request);
  rx::Disposable Keep(const engine::Task<>& task);

  std::shared_ptr<Queue> queue;
  int unfinished = 0;
  rx::CompositeDisposable running;
};

}  // namespace net
