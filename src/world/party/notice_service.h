// Sends notifications to players. Thread-safe. It uses gRPC's callbacks, so its streams need no threads.

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

#include "streaming/notify.grpc.pb.h"

namespace world {

class NoticeService final : public LumoNotify::LumoNotify::CallbackService {
 public:
  // Returns the caller's player id; 0 if it is unknown.
  using CallerOf = std::function<uint64_t(const grpc::ServerContextBase& call)>;

  explicit NoticeService(CallerOf callerOf) : callerOf(std::move(callerOf)) {}

  bool Send(uint64_t playerId, const LumoNotify::NotifyEvent& event);  // false if the player isn't listening
  void SendAll(const LumoNotify::NotifyEvent& event);
  std::vector<uint64_t> Listeners() const;

 private:
  class Listener;

  grpc::ServerWriteReactor<LumoNotify::NotifyEvent>* Notify(grpc::CallbackServerContext* call,
                                                            const LumoNotify::NotifyRequest* request) override;
  void Forget(uint64_t playerId, const Listener& listener);

  const CallerOf callerOf;
  mutable std::mutex guard;
  std::map<uint64_t, std::shared_ptr<Listener>> listeners;  // by player
};

}  // namespace world
