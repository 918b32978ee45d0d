/*
 * Brings the client back into its room after a reconnection or reports the room as lost. Rejoin
 * decides whether there is a room to return to and starts RejoinRoom. Success sends the resume
 * event, whose answer comes out of ObserveResumeSuccess; a final refusal puts the name into
 * `failedRooms`, and ObserveResumeFailed quits that battle. `soughtRoom` carries the name across
 * attempts that a new disconnection cuts short.
 */
#include "features/battle/flow/members/resume_interactor.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/state/requests/battle_repository.h"
#include "features/battle/state/rules/server/battle_events.h"
#include "realtime/service/party_service.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

void PublishResume() {
  // The state stays None until the server answers the resume event; ObserveResumeSuccess then sets
  // it to Battle.
  realtime::PlayerProperty::Clear().SetBattleState(realtime::BattleState::None).Send();
  realtime::PlayerProperty::Clear().UnsetBattle().Send();
  if (!realtime::RaiseEvent::SendOthers(realtime::EvCode::ResumeEntry)) engine::LogError("Failed to resume.");
}

}  // namespace

rx::Disposable ResumeInteractor::SubscribeResume(const realtime::IAutoReconnect& reconnect) {
  return reconnect.ObserveReconnected().Subscribe([this](const realtime::DisconnectState& state) { Rejoin(state); });
}

void ResumeInteractor::Rejoin(realtime::DisconnectState state) {
  // Keeps the name of the room, because the connection may break again before the client is back.
  const std::string unfinished = std::exchange(soughtRoom, {});
  // If the attempt for room "A" was cut short and the new state has no name, "A" is sought again.
  // With rejoining disabled the old name is not restored.
  if (state.roomName.empty() && !state.rejoinDisabled) state.roomName = unfinished;
  if (state.rejoinDisabled || state.roomName.empty()) {
    // Drops an attempt that is still running before the failure is reported.
    rejoin.Clear();
    if (!state.rejoinDisabled) engine::LogError(engine::Format("Failed to rejoin. state:{0}.", state));
    return failedRooms.OnNext(state.roomName);
  }
  soughtRoom = state.roomName;
  // Replaces the previous attempt, so at most one is held at a time.
  rejoin = RejoinRoom(state).Owned();
}

engine::Task<> ResumeInteractor::RejoinRoom(realtime::DisconnectState state) {
  const auto& client = realtime::RealtimeClient::Current();
  realtime::RoomResult result;
  try {
    result = co_await realtime::PartyService::ReJoin(state.roomName);
  } catch (const engine::Cancelled&) {
    // Passed on ahead of the general handler, so a cancelled attempt is not reported as a failed
    // room.
    throw;
  } catch (const engine::Error& problem) {  // the server may also reject the credentials
    result.codeAndMsg.msg = problem.what();
  }
  // Returns before `soughtRoom` is cleared, because the next Rejoin may need the name. With a
  // success or a refusal on a live connection the search is over.
  if (!result.isSuccess && !client.IsConnected()) co_return;  // try again after the next reconnection
  soughtRoom.clear();
  if (result.isSuccess) co_return PublishResume();
  engine::LogWarning(engine::Format("Failed to rejoin. code:{0}, msg:{1}, state:{2}.", result.codeAndMsg.code,
                                    result.codeAndMsg.msg, state));
  failedRooms.OnNext(state.roomName);
}

rx::Observable<std::shared_ptr<const realtime::messages::BattleEnterResponse>> ResumeInteractor::ObserveResumeSuccess()
    const {
  // The property is sent as the answer passes through, so this happens only while someone
  // subscribes to the stream.
  return ObserveBattleEvent<realtime::messages::BattleEnterResponse>(realtime::EvCode::ResumeEntry).Do([](const auto&) {
    realtime::PlayerProperty::Clear().SetBattleState(realtime::BattleState::Battle).Send();
  });
}

rx::Observable<rx::Unit> ResumeInteractor::ObserveResumeFailed() const {
  return failedRooms.Observe().SelectMany([&battles = repository](const std::string& roomName) {
    // Without a name there is no room to quit, so the failure is emitted at once. Otherwise it
    // follows when the task with the Quit request ends.
    if (roomName.empty()) return rx::Return(rx::Unit());
    return engine::FromTask([&battles, roomName] { return DespiteRefusal(battles.Quit(roomName)); });
  });
}

}  // namespace battle
