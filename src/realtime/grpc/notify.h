// The notifications of the logged-in player: invitations, notices, news and maintenance.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/rx/observable.h"
#include "realtime/grpc/grpc_channel.h"

namespace LumoNotify {
class NotifyEvent;
}

namespace realtime {

class Notify {
 public:
  using Event = std::shared_ptr<const LumoNotify::NotifyEvent>;

  explicit Notify(const std::string& address, SessionToken session = {});
  ~Notify();
  Notify(const Notify&) = delete;
  Notify& operator=(const Notify&) = delete;

  // Listens for this player, anew after each loss, and then asks for the token anew: it says where push messages reach
  // the device, and may be empty or change. Once.
  void StartEvent(uint64_t playerId, std::function<std::string()> registrationToken);
  // Notifications that arrive while it is disabled are lost.
  void SetDisabled(bool isDisabled);
  // The player wants to hear nothing. Only an expulsion from the guild still comes, which leads the client home.
  void SetQuiet(bool isQuiet);
  rx::Observable<Event> NotifyAsObservable() const;
  // Emits when another client of the player listens. This one then stops.
  rx::Observable<rx::Unit> ObserveTakenOver() const;

 private:
  class Stream;
  struct State;
  std::shared_ptr<State> state;
  rx::CompositeDisposable subscriptions;
};

}  // namespace realtime
