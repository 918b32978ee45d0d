#include "net/network_dispatcher.h"

#include <deque>

namespace net {

class NetworkDispatcher::Queue {
 public:
  class Place;
  void Close() { places.clear(); }  // stops all waiting requests

 private:
  std::deque<Place*> places;
};

// A request's place in the queue, held until the request has ended.
class NetworkDispatcher::Queue::Place {
 public:
  explicit Place(std::shared_ptr<Queue> in) : queue(std::move(in)) { queue->places.push_back(this); }
  ~Place() {
    auto& places = queue->places;
    const bool isFirst = !places.empty() && places.front() == this;
    std::erase(places, this);
    if (isFirst && !places.empty()) places.front()->Call();
  }
  Place(const Place&) = delete;
  Place& operator=(const Place&) = delete;

  engine::Wait Turn() {
    return engine::Wait([this](std::function<void()> over) {
      begin = std::move(over);
      if (queue->places.front() == this) Call();
      return rx::Disposable();
    });
  }

 private:
  void Call() {
    if (const auto go = std::exchange(begin, nullptr)) go();
  }

  std::shared_ptr<Queue> queue;
  std::function<void()> begin;
};

NetworkDispatcher::NetworkDispatcher() : queue(std::make_shared<Queue>()) {}
NetworkDispatcher::~NetworkDispatcher() { queue->Close(); }

rx::Disposable NetworkDispatcher::Enqueue(Request request) { return Keep(InTurn(queue, std::move(request))); }
rx::Disposable NetworkDispatcher::Start(Request request) { return Keep(request()); }

engine::Task<> NetworkDispatcher::InTurn(std::shared_ptr<Queue> queue, Request request) {
  Queue::Place place(queue);
  co_await place.Turn();
  co_await request();
}

rx::Disposable NetworkDispatcher::Keep(const engine::Task<>& task) {
  const auto handle = task.Owned();
  if (handle.IsDisposed()) return handle;  // the request has already ended
  running << handle;
  ++unfinished;
  task.OnDone([this, handle] {
        --unfinished;
        running.Remove(handle);
      })
      .Forget();
  return handle;
}

}  // namespace net
