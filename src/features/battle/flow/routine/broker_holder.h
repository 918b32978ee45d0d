// Records events that arrive while the battle loads. The logical scene of the battle creates it first.

#pragma once

#include <memory>

#include "engine/rx/subject.h"
#include "realtime/events/raise_event_result.h"
#include "realtime/messages/deck_response.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

// Each stream replays all events since the object was created.
class BrokerHolder {
 public:
  BrokerHolder();

  rx::Observable<std::shared_ptr<const realtime::messages::DeckResponse>> ObserveIntrudeRequest() const;
  rx::Observable<std::shared_ptr<const realtime::messages::PassiveInvokeResponse>> ObservePassiveInvoke() const;
  rx::Observable<int16_t> ObserveRetire() const;  // deck ids of other players
  bool HasEnded() const { return hasEnded; }      // whether the battle is over on the server, also after an error

 private:
  rx::ReplaySubject<realtime::RaiseEventResult> recorded;
  bool hasEnded = false;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
