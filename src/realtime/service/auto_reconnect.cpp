/*
 * Starts a repair when the connection is lost unexpectedly: it tells the player, reconnects, then
 * emits the lost connection's cause and room to the observers. The state is shared between the
 * subscription and the running repair, and its isRepairing flag prevents a second repair from
 * starting during the first.
 */
#include "realtime/service/auto_reconnect.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"

namespace realtime {

std::string DisconnectState::ToString() const {
  return engine::Format("[{0}]{1} {2}", engine::EnumName(cause), roomName, rejoinDisabled);
}

AutoReconnect::AutoReconnect() {
  const auto& client = RealtimeClient::Current();
  subscriptions << client.connectionEvent.disconnected.Subscribe([&client, state = state](DisconnectCause cause) {
    const bool isMeant = cause == DisconnectCause::ClientRequest || cause == DisconnectCause::TakenOver;
    if (isMeant || state->isRepairing || client.IsDisconnecting()) return;
    // Read now, before the reconnection can change the client's current room.
    const auto* room = client.CurrentRoom();
    Repair(state, {cause, room ? room->name : ""}).Forget();
  });
}

engine::Task<> AutoReconnect::Repair(std::shared_ptr<State> state, DisconnectState lost) {
  state->isRepairing = true;
  const rx::Guard repairing([state] { state->isRepairing = false; });
  auto& view = *RealtimeClient::Current().Setup().view;
  bool hasGivenUp = false;
  try {
    co_await view.ShowDisconnected(ExternalErrorCode::FailedConnectMultiplay());
    co_await MultiplayManager::ConnectUntilSuccess(false);
  } catch (const engine::Cancelled&) {
    throw;
  } catch (const engine::Error& problem) {  // any other error also means that the battle can't continue
    engine::LogWarning(problem.what());
    view.ShowOverRetry();
    hasGivenUp = true;
  }
  // The guard still holds isRepairing here, so further disconnections start no repair. The wait is
  // outside the handler, as co_await isn't allowed in a catch block.
  if (hasGivenUp) co_await engine::Never();  // waits until the soft reset cancels this task
  // Cleared before the observers run, so that a connection lost while they rejoin starts a new
  // repair.
  repairing.Dispose();
  state->reconnected.OnNext(lost);
}

}  // namespace realtime
