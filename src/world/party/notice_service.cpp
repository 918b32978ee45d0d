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
  ForgetOld();
  if (latest.size() == kMost) latest.pop_front();
  latest.push_back({Clock::now(), event});
}

// A client notices after up to 63 seconds that its connection is dead, and then reopens its stream.
void NoticeService::Client::ForgetOld() {
  const auto oldest = Clock::now() - std::chrono::seconds(70);
  while (!latest.empty() && latest.front().time < oldest) latest.pop_front();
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
  for (auto& [id, client] : clients) client.ForgetOld();
  std::erase_if(clients, [](const auto& entry) { return entry.second.IsGone() && entry.second.latest.empty(); });
  auto& client = clients[playerId];
  const bool isReopened = client.session == session;
  if (!isReopened) client.latest.clear();
  const auto latest = client.latest;
  client.session = session;
  const auto older = std::exchange(client.listener, listener);
  lock.unlock();
  for (const auto& notice : latest) listener->Send(notice.event);
  // A client's streams may arrive in the wrong order. It then reopens the newer one.
  if (older && isReopened) older->End(grpc::Status::CANCELLED);
  if (older && !isReopened) older->End({grpc::StatusCode::ABORTED, "Another client of the player listens now."});
  return listener.get();
}

void NoticeService::Forget(uint64_t playerId, const Listener& listener) {
  const std::lock_guard lock(guard);
  const auto found = clients.find(playerId);
  if (found == clients.end() || found->second.listener.get() != &listener) return;
  found->second.listener.reset();
  found->second.end = Clock::now();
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
