// Sends notifications to players. Thread-safe. It uses gRPC's callbacks, so its streams need no threads.
//
// A client reopens its stream when a proxy or a lost connection has ended it. It then gets the latest notifications
// again, since the old stream may have lost them, and ignores those that it knows.

#pragma once

#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "streaming/notify.grpc.pb.h"

namespace world {

class NoticeService final : public LumoNotify::LumoNotify::CallbackService {
 public:
  struct Caller {
    uint64_t playerId = 0;  // 0 if it is unknown
    std::string session;    // of the client's login
  };
  using CallerOf = std::function<Caller(const grpc::ServerContextBase& call)>;

  explicit NoticeService(CallerOf callerOf) : callerOf(std::move(callerOf)) {}

  // Returns false if the player isn't listening, and hasn't just stopped.
  bool Send(uint64_t playerId, const LumoNotify::NotifyEvent& event);
  void SendAll(const LumoNotify::NotifyEvent& event);
  std::vector<uint64_t> Listeners() const;

 private:
  class Listener;
  using Clock = std::chrono::steady_clock;

  // The client with which a player has listened last.
  struct Client {
    std::string session;
    std::shared_ptr<Listener> listener;  // null after the stream's end
    Clock::time_point end;               // of the last stream
    struct Notice {
      Clock::time_point time;
      LumoNotify::NotifyEvent event;
    };
    std::deque<Notice> latest;  // it may not have received them

    bool IsGone() const;
    void Note(const LumoNotify::NotifyEvent& event);
    void ForgetOld();
  };

  grpc::ServerWriteReactor<LumoNotify::NotifyEvent>* Notify(grpc::CallbackServerContext* call,
                                                            const LumoNotify::NotifyRequest* request) override;
  void Forget(uint64_t playerId, const Listener& listener);

  const CallerOf callerOf;
  mutable std::mutex guard;
  std::map<uint64_t, Client> clients;  // by player
};

}  // namespace world
