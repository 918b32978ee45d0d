/*
 * Enters and leaves the lobby, and streams its room lists. Each visit sends a request and ends
 * with the lobby's confirmation or with a disconnection, whichever comes first. If the client is
 * already where it should be, the call succeeds without a request.
 */
#include "realtime/service/lobby.h"

#include "engine/log.h"
#include "realtime/service/ask.h"
#include "realtime/service/realtime_client.h"

namespace realtime {
namespace {

// Throws InvalidOperation with `refusal` if the client doesn't take the request; a disconnection
// gives a failed result instead.
engine::Task<LobbyResult> Visit(bool enter, const Notices<rx::Unit>& done, const char* refusal) {
  const auto success = done.Observe().Select([](rx::Unit) { return LobbyResult::Success(); });
  return Ask<LobbyResult>(
      success.Merge(RealtimeClient::Current().connectionEvent.disconnected.Observe().Select(&LobbyResult::Fail)),
      [enter] { return RealtimeClient::Current().VisitLobby(enter); }, refusal);
}

engine::Task<LobbyResult> NothingToDo(const char* why) {
  engine::LogWarning(why);
  return engine::Finished(LobbyResult::Success());
}

}  // namespace

engine::Task<LobbyResult> Lobby::Join() {
  if (RealtimeClient::Current().InLobby()) return NothingToDo("Already inside lobby.");
  return Visit(true, RealtimeClient::Current().lobbyEvent.joinedLobby, "Failed to join lobby.");
}

engine::Task<LobbyResult> Lobby::Leave() {
  if (!RealtimeClient::Current().InLobby()) return NothingToDo("Not inside lobby.");
  return Visit(false, RealtimeClient::Current().lobbyEvent.leftLobby, "Failed to leave lobby.");
}

rx::Observable<std::vector<RoomInfo>> Lobby::JoinAndObserveRooms() {
  using Rooms = std::vector<RoomInfo>;
  return rx::Observable<Rooms>::Create([](const rx::SinkPtr<Rooms>& sink) {
    // Subscribe first, as a list may arrive before the confirmation that the client is in the lobby.
    sink->Owns(RealtimeClient::Current().lobbyEvent.receivedRoomListUpdate.Subscribe(
        sink->Feed<Rooms>([sink](const Rooms& rooms) { sink->OnNext(rooms); })));
    auto joined = sink->Feed<LobbyResult>([sink](const LobbyResult& result) {
      // Success emits nothing, since the lists come through the subscription above.
      if (result.isSuccess) return;
      sink->OnNext({});
      sink->OnCompleted();
    });
    // The join task completes as soon as the client is in the lobby. Passing that on would end the
    // stream before later lists, so only the failure branch above completes it.
    joined.completed = {};
    sink->Owns(engine::FromTask<LobbyResult>(&Lobby::Join).Subscribe(std::move(joined)));
  });
}

}  // namespace realtime
