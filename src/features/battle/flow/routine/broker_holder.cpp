/*
 * Subscribes to the room's events on construction and copies a chosen few into a replay subject,
 * from which the typed streams are filtered. A subscriber that comes after loading therefore still
 * gets the earlier events. The end of the battle is kept as a flag instead of an event.
 */
#include "features/battle/flow/routine/broker_holder.h"

#include "features/battle/state/rules/server/battle_events.h"
#include "realtime/service/realtime_client.h"

namespace battle {

using realtime::EvCode;

BrokerHolder::BrokerHolder() {
  subscriptions << realtime::RaiseEvent::ObserveEvent().Subscribe([this](const realtime::RaiseEventResult& event) {
    const bool isOwn = event.senderId == realtime::RealtimeClient::Current().LocalPlayer().actorNr;
    // Drops the local player's own retire, so ObserveRetire reports only other players, while the
    // other two codes are kept whoever sent them.
    const bool isKept = event.evCode == EvCode::IntrudeRequest || event.evCode == EvCode::PassiveInvoke ||
                        (event.evCode == EvCode::BattleRetire && !isOwn);
    if (isKept) recorded.OnNext(event);
    if (event.evCode == EvCode::BattleExit || event.evCode == EvCode::AppError) hasEnded = true;
  });
}

rx::Observable<std::shared_ptr<const realtime::messages::DeckResponse>> BrokerHolder::ObserveIntrudeRequest() const {
  return OfCode<realtime::messages::DeckResponse>(recorded, EvCode::IntrudeRequest);
}

rx::Observable<std::shared_ptr<const realtime::messages::PassiveInvokeResponse>> BrokerHolder::ObservePassiveInvoke()
    const {
  return OfCode<realtime::messages::PassiveInvokeResponse>(recorded, EvCode::PassiveInvoke);
}

rx::Observable<int16_t> BrokerHolder::ObserveRetire() const { return OfCode<int16_t>(recorded, EvCode::BattleRetire); }

}  // namespace battle
