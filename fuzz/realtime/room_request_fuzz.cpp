// Feeds the realtime server with players' requests. Each frame begins with the number of its player.

#include "realtime/server/realtime_server.h"
#include "support/fuzzer.h"
#include "support/link_within_process.h"

using namespace realtime;

std::vector<std::string> fuzz::Seeds() {
  using namespace protocol;
  const Table stage{{"stg", int32_t{1}}};
  // The player's number is a raw byte from 0 to 2, not a digit. Feed removes it before the request
  // is sent.
  const auto from = [](char player, const Request& request) { return player + Encode(request); };
  // Connections 0 and 2 both log in as "a", so the requests also cover one user on two
  // connections.
  return {
      Join({from(0, Authenticate{"", "", "a"}), from(1, Authenticate{"", "", "b"}), from(2, Authenticate{"", "", "a"}),
            from(1, VisitLobby{true}), from(0, CreateRoom{"room", {.customRoomProperties = stage}, true, {}}),
            from(1, JoinRandomRoom{stage, {}}), from(1, SetProperties{true, stage}),
            from(0, SetRoomAccess{false, true, {"stg"}}), from(1, RaiseEvent{1, stage, Receivers::All, {1}}),
            from(2, JoinRoom{"room", true, {}}), from(2, RemovePlayer{2}), from(2, LeaveRoom{true}), from(0, Ping{})})};
}

void fuzz::Feed(std::string_view input) {
  RealtimeServer server(
      {.authenticate = [](const std::string& name) { return RealtimeServer::Login{name}; }, .placeKeptFor = 500});
  std::unique_ptr<Link> players[3];
  for (auto& player : players) {
    auto [near, far] = support::LinkWithinProcess();
    player = std::move(near);
    server.Accept(std::move(far));
  }
  int64_t now = 0;
  for (const auto& frame : Split(input)) {
    // The cast keeps bytes from 0x80 on from becoming negative indices, and the modulus turns a
    // byte of 4 into player 1. An empty frame sends nothing, but time still passes.
    if (!frame.empty()) players[static_cast<uint8_t>(frame[0]) % 3]->Send(frame.substr(1));
    // At 100 a frame, five frames make up the 500 that a place is kept, so short inputs get there,
    // too.
    now += 100;
    server.Step(now);
  }
}
