/*
 * Sends the routine's signals to the realtime room. Ends of moves and returns go out as events
 * from the master client, while readiness for a wave and the exit are written as properties.
 */
#include "features/battle/flow/routine/routine_broker.h"

#include "engine/errors.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"

namespace battle {
namespace {

using realtime::EvCode;
using realtime::PlayerProperty;
using realtime::RealtimeClient;

bool SendAsMaster(EvCode code, int16_t id) {
  // Checked before sending, so a false result means a failed send and not a wrong role.
  if (!RealtimeClient::Current().IsMasterClient()) throw engine::InvalidOperation("Is not master client.");
  return realtime::RaiseEvent::SendOthers(code, id);
}

}  // namespace

IRoutineBroker& MultiplayRoutineBroker::Default() {
  // Created on the first call and shared by all callers, which works because the class has no
  // fields.
  static MultiplayRoutineBroker broker;
  return broker;
}

rx::Observable<realtime::RaiseEventResult> MultiplayRoutineBroker::ObserveEvents() {
  return realtime::RaiseEvent::ObserveEvent();
}

bool MultiplayRoutineBroker::PublishMoveEnd(int16_t id) { return SendAsMaster(EvCode::SkillMoveEndInput, id); }

bool MultiplayRoutineBroker::PublishReturnEnd(int16_t id) { return SendAsMaster(EvCode::SkillReturnEndInput, id); }

bool MultiplayRoutineBroker::PublishWaveWait(uint8_t wave) {
  // Read before the new value is set. If it was 2, sending 2 again returns false, but the property
  // is still sent, as the routine's repeated signal needs.
  const uint8_t before = PlayerProperty::GetBattleWave(RealtimeClient::Current().LocalPlayer().properties);
  PlayerProperty::Clear().SetBattleWave(wave).Send();
  return wave != before;
}

rx::Disposable MultiplayRoutineBroker::PublishBattleExit() {
  auto& client = RealtimeClient::Current();
  // Only the master changes the property shared by the room, while each client unsets its own
  // player's. Both come before the leave call, while the client still belongs to the room.
  if (client.IsMasterClient()) client.SetRoomProperties({{realtime::PropertyDefinition::KeyStageId, {}}});
  PlayerProperty::Clear().UnsetBattle().Send();
  return realtime::RoomLeave::Leave(false).Owned();
}

}  // namespace battle
