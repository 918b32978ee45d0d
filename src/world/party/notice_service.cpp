#include "world/party/notice_service.h"

#include <deque>
#include <optional>

namespace world {

using LumoNotify::NotifyEvent;

// A player's notification stream. gRPC may call back during a call to it, so call it only while `guard` isn't locked.
class NoticeService::Listener final : public grpc::ServerWriteReactor<NotifyEvent> {
 public:
  Listener(NoticeService& service, uint64_t playerId, grpc::CallbackServerContext& call)
      : service(service), playerId(playerId), call(call) {}
  // The stream keeps itself alive until it has ended.
  void Keep(std::shared_ptr<Listener> self) { kept = std::move(self); }

  void Send(const NotifyEvent& event) {
    constexpr size_t kMostWaiting = 1 << 20;  // bytes
    std::unique_lock lock(guard);
    if (ending) return;
    waiting.push_back(event);
    size += event.ByteSizeLong();
    const bool isRead = size <= kMostWaiting;
    lock.unlock();
    isRead ? GoOn() : End(grpc::Status::CANCELLED);
  }

  // Ends the stream, even if the client doesn't read the current event.
  void End(const grpc::Status& status) {
    std::unique_lock lock(guard);
    if (ending) return;
    ending = status;
    isCutOff = isBusy;
    lock.unlock();
    if (isCutOff) call.TryCancel();
    lock.lock();
    isCutOff = false;
    lock.unlock();
    GoOn();
  }

 private:
  void GoOn() {
    std::unique_lock lock(guard);
    if (isBusy || isCutOff || (!ending && waiting.empty())) return;
    isBusy = true;
    const auto end = ending;
    const NotifyEvent* const next = end ? nullptr : &waiting.front();
    lock.unlock();
    next ? StartWrite(next) : Finish(*end);
  }

  void OnWriteDone(bool isWritten) override {
    {
      const std::lock_guard lock(guard);
      size -= waiting.front().ByteSizeLong();
      waiting.pop_front();
      isBusy = false;
      if (!isWritten && !ending) ending = grpc::Status::CANCELLED;
    }
    GoOn();
  }
  void OnCancel() override { End(grpc::Status::CANCELLED); }
  void OnDone() override {
    service.Forget(playerId, *this);
    const auto last = std::move(kept);
  }

  NoticeService& service;
  const uint64_t playerId;
  grpc::CallbackServerContext& call;  // valid until the stream has ended
  std::shared_ptr<Listener> kept;
  std::mutex guard;  // protects the members below
  std::deque<NotifyEvent> waiting;
  size_t size = 0;        // of all waiting events, in bytes
  bool isBusy = false;    // true while an event or the end is being written
  bool isCutOff = false;  // true while the call is being cancelled; the end is written afterwards
  std::optional<grpc::Status> ending;
};

grpc::ServerWriteReactor<NotifyEvent>* NoticeService::Notify(grpc::CallbackServerContext* call,
                                                             const LumoNotify::NotifyRequest* request) {
  const uint64_t playerId = callerOf(*call);
  const auto listener = std::make_shared<Listener>(*this, playerId, *call);
  listener->Keep(listener);
  if (playerId == 0 || request->userid() != std::to_string(playerId)) {
    listener->End({grpc::StatusCode::UNAUTHENTICATED, "The session is not that player's."});
    return listener.get();
  }
  std::unique_lock lock(guard);
  const auto older = std::exchange(listeners[playerId], listener);
  lock.unlock();
  if (older) older->End({grpc::StatusCode::ABORTED, "Another client of the player listens now."});
  return listener.get();
}

void NoticeService::Forget(uint64_t playerId, const Listener& listener) {
  const std::lock_guard lock(guard);
  const auto found = listeners.find(playerId);
  if (found != listeners.end() && found->second.get() == &listener) listeners.erase(found);
}

bool NoticeService::Send(uint64_t playerId, const NotifyEvent& event) {
  std::unique_lock lock(guard);
  const auto found = listeners.find(playerId);
  if (found == listeners.end()) return false;
  const auto listener = found->second;
  lock.unlock();
  listener->Send(event);
  return true;
}

void NoticeService::SendAll(const NotifyEvent& event) {
  for (const uint64_t playerId : Listeners()) Send(playerId, event);
}

std::vector<uint64_t> NoticeService::Listeners() const {
  const std::lock_guard lock(guard);
  std::vector<uint64_t> ids;
  for (const auto& [playerId, listener] : listeners) ids.push_back(playerId);
  return ids;
}

}  // namespace world
