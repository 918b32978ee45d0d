/*
 * Requests a profile by deck id. The answers come through a separate stream under the same event
 * code, so a caller subscribes there to receive them.
 */
#include "features/battle/flow/members/profile_broker.h"

#include "features/battle/state/rules/server/battle_events.h"

namespace battle {

bool MultiplayProfileBroker::RequestProfile(int16_t deckId) {
  return realtime::RaiseEvent::SendSelf(realtime::EvCode::BattleProfile, deckId);
}

rx::Observable<std::shared_ptr<const realtime::messages::Profile>> MultiplayProfileBroker::ObserveProfile() {
  return ObserveBattleEvent<realtime::messages::Profile>(realtime::EvCode::BattleProfile);
}

}  // namespace battle
