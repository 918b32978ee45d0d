// Records the events that must not be lost while the battle loads. The battle's logical scene creates it first.

#pragma once

#include <memory>

#include "engine/rx/subject.h"
#include "realtime/events/raise_event_result.h"
#include "realtime/messages/deck_response.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

// Each stream replays everything since the holder was created, then goes on live.
class BrokerHolder {
 public:
  BrokerHolder();

  rx::Observable<std::shared_ptr<const realtime::messages::DeckResponse>> ObserveIntrudeRequest() const;
  rx::Observable<std::shared_ptr<const realtime::messages::PassiveInvokeResponse>> ObservePassiveInvoke() const;
  rx::Observable<int16_t> ObserveRetire() const;  // the decks of other players
  bool HasEnded() const { return hasEnded; }      // the server's battle, be it by an error

 private:
  rx::ReplaySubject<realtime::RaiseEventResult> recorded;
  bool hasEnded = false;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
