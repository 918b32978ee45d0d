/*
 * Forwards battle requests to the web API and handles retiring through the realtime room. Retire
 * is the one with several steps: it clears the player's battle properties, sends an event, waits
 * for that event to come back or for the connection to drop, and then leaves the room. The demo
 * variant refuses to retire.
 */
#include "features/battle/state/requests/battle_repository.h"

#include "engine/task/waits.h"
#include "net/api/battle_api.h"
#include "net/api/player_api.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/ask.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"

namespace battle {

IBattleRepository& BattleRepository::Instance() {
  static BattleRepository repository;
  return repository;
}

// The room id is taken by value, so the coroutine keeps its own copy while it is suspended.
engine::Task<BattleClearPtr> BattleRepository::Clear(std::string roomId) {
  co_return co_await net::BattleApi::Clear(roomId, false);
}

engine::Task<bool> BattleRepository::Retire() {
  using realtime::EvCode;
  using realtime::RaiseEvent;
  realtime::PlayerProperty::Clear().UnsetBattle().Send();
  const int32_t self = realtime::RealtimeClient::Current().LocalPlayer().actorNr;
  // Other players' retire events arrive with the same code, so only the one sent by this player
  // counts as confirmation.
  const auto echo = RaiseEvent::ObserveEventWithCode(EvCode::BattleRetire).Where([self](const auto& event) {
    return event.senderId == self;
  });
  const auto send = [] { return RaiseEvent::SendAll(EvCode::BattleRetire); };
  // A lost connection also ends the wait, because the echo won't arrive. Otherwise the player couldn't give up the
  // resumed battle.
  const rx::Observable<realtime::DisconnectCause> lost =
      realtime::RealtimeClient::Current().connectionEvent.disconnected;
  // Whichever comes first decides: the echo gives true, a lost connection false.
  const auto outcome =
      echo.AsUnit().Select([](rx::Unit) { return true; }).Merge(lost.AsUnit().Select([](rx::Unit) { return false; }));
  const bool isConfirmed = co_await realtime::Ask<bool>(outcome, send, "Failed to retire.");
  if (!isConfirmed) throw engine::InvalidOperation("Failed to retire. The connection was lost.");
  // Reached only after the echo, so a failed confirmation throws without leaving the room here.
  const auto left = co_await realtime::RoomLeave::Leave(false);
  co_return left.isSuccess;
}

engine::Task<> BattleRepository::Quit(std::string roomId) { co_await net::BattleApi::Quit(roomId); }

engine::Task<> BattleRepository::PlayerSync() { co_await net::PlayerApi::PlayerSync(); }

// Swallows only Cancelled, so other exceptions still reach the caller.
engine::Task<> DespiteRefusal(engine::Task<> call) {
  try {
    co_await call;
  } catch (const engine::Cancelled&) {
    // The player has seen the dialog of the refused request.
  }
}

IBattleRepository& DemoBattleRepository::Instance() {
  static DemoBattleRepository repository;
  return repository;
}

// Without co_await or co_return this is a plain function, so it throws at the call and not when
// the task is awaited.
engine::Task<bool> DemoBattleRepository::Retire() { throw engine::InvalidOperation("Can not retire."); }

}  // namespace battle
