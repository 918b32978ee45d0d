// Sends API requests one after another. A request has ended only after its dialogs and repetitions. A soft reset
// cancels them all.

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

  // Disposing the returned handle cancels the request, or removes it from the queue.
  rx::Disposable Enqueue(Request request);
  // Sends the request at once, without queueing.
  rx::Disposable Start(Request request);

  // Tells whether a request is waiting or running, background requests included.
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
