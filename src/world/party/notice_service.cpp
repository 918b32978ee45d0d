#include "world/party/notice_service.h"

#include <optional>
#include <ranges>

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

bool NoticeService::Client::IsGone() const {
  constexpr std::chrono::seconds kTimeToReopen(5);
  return !listener && end + kTimeToReopen < Clock::now();
}

void NoticeService::Client::Note(const NotifyEvent& event) {
  constexpr size_t kMost = 100;
  if (listener) ForgetReceived();
  if (unsure.size() == kMost) unsure.pop_front();
  unsure.push_back({Clock::now(), event});
}

// Call it while the client has a stream, or when that ends. A notice is received if its stream goes on for a second.
void NoticeService::Client::ForgetReceived() {
  const auto received = Clock::now() - std::chrono::seconds(1);
  while (!unsure.empty() && unsure.front().time < received) unsure.pop_front();
}

grpc::ServerWriteReactor<NotifyEvent>* NoticeService::Notify(grpc::CallbackServerContext* call,
                                                             const LumoNotify::NotifyRequest* request) {
  const auto [playerId, session] = callerOf(*call);
  const auto listener = std::make_shared<Listener>(*this, playerId, *call);
  listener->Keep(listener);
  if (playerId == 0 || request->userid() != std::to_string(playerId)) {
    listener->End({grpc::StatusCode::UNAUTHENTICATED, "The session is not that player's."});
    return listener.get();
  }
  std::unique_lock lock(guard);
  std::erase_if(clients, [](const auto& entry) { return entry.second.IsGone(); });
  auto& client = clients[playerId];
  const bool isReopened = client.session == session;
  if (!isReopened) client.unsure.clear();
  if (client.listener) client.ForgetReceived();
  for (auto& notice : client.unsure) notice.time = Clock::now();  // this stream may end at once, too
  const auto missed = client.unsure;
  client.session = session;
  const auto older = std::exchange(client.listener, listener);
  lock.unlock();
  for (const auto& notice : missed) listener->Send(notice.event);
  // A client's streams may arrive in the wrong order. It then reopens the newer one.
  if (older && isReopened) older->End(grpc::Status::CANCELLED);
  if (older && !isReopened) older->End({grpc::StatusCode::ABORTED, "Another client of the player listens now."});
  return listener.get();
}

void NoticeService::Forget(uint64_t playerId, const Listener& listener) {
  const std::lock_guard lock(guard);
  const auto found = clients.find(playerId);
  if (found == clients.end() || found->second.listener.get() != &listener) return;
  auto& client = found->second;
  client.listener.reset();
  client.end = Clock::now();
  client.ForgetReceived();
}

bool NoticeService::Send(uint64_t playerId, const NotifyEvent& event) {
  std::unique_lock lock(guard);
  const auto found = clients.find(playerId);
  if (found == clients.end() || found->second.IsGone()) return false;
  found->second.Note(event);
  const auto listener = found->second.listener;
  lock.unlock();
  if (listener) listener->Send(event);
  return true;
}

void NoticeService::SendAll(const NotifyEvent& event) {
  std::unique_lock lock(guard);
  const auto keys = std::views::keys(clients);
  const std::vector<uint64_t> playerIds(keys.begin(), keys.end());
  lock.unlock();
  for (const uint64_t playerId : playerIds) Send(playerId, event);
}

std::vector<uint64_t> NoticeService::Listeners() const {
  const std::lock_guard lock(guard);
  std::vector<uint64_t> ids;
  for (const auto& [playerId, client] : clients)
    if (client.listener) ids.push_back(playerId);
  return ids;
}

}  // namespace world
