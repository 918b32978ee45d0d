/*
 * Sends potion settings and offers the events that arrive under the same code as a stream. A true
 * result from sending says nothing yet about the server's answer.
 */
#include "features/battle/flow/input/potion_brokers.h"

#include "features/battle/state/rules/server/battle_events.h"

namespace battle {

bool PotionSettingBroker::PublishSetting(const realtime::messages::PotionSettingInput& input) {
  return realtime::RaiseEvent::SendSelf(realtime::EvCode::PotionSettingInput, input);
}

rx::Observable<std::shared_ptr<const realtime::messages::PotionSettingInput>> PotionSettingBroker::ObservableSetting() {
  return ObserveBattleEvent<realtime::messages::PotionSettingInput>(realtime::EvCode::PotionSettingInput);
}

}  // namespace battle
