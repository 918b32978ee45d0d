// Feeds the relay server with frames from two players in turn.

#include "engine/text/names.h"
#include "proto/social.pb.h"
#include "realtime/events/message_protocol.h"
#include "realtime/relay/frames.h"
#include "realtime/server/relay_server.h"
#include "support/fuzzer.h"
#include "support/link_within_process.h"

using namespace realtime;

// In protobuf's wire format the byte 0x0a announces field 1 as length-delimited data, and 0x07 is
// the length of "world:1".
std::vector<std::string> fuzz::Seeds() {
  // Seeds: each request with a text in its first field, after a login.
  const auto request = [](OpCode code) { return Serialize(RequestHead{1, code}) + "\x0a\x07world:1"; };
  std::vector<std::string> seeds;
  for (int code = 0; code < 256; ++code) {
    // A code whose name is merely its own number has no enumerator, so it gets no seed.
    if (engine::EnumName(static_cast<OpCode>(code)) == std::to_string(code)) continue;
    // Feed deals frames out in turn: the first two log in both players, player 0 subscribes, and
    // player 1 sends the request in question.
    seeds.push_back(Join({request(OpCode::Auth), request(OpCode::Auth), request(OpCode::Subscribe),
                          request(static_cast<OpCode>(code))}));
  }
  return seeds;
}

void fuzz::Feed(std::string_view input) {
  // Any token is accepted. Its length becomes the player's id, so tokens of equal length log in as
  // the same player.
  RelayServer server({.findPlayer = [](const std::string& token) { return uint64_t{token.size()}; },
                      .describe = [](uint64_t) { return proto::ChatUser(); },
                      .now = [] { return int64_t{1}; }});
  std::unique_ptr<Link> players[2];
  for (auto& player : players) {
    auto [near, far] = support::LinkWithinProcess();
    player = std::move(near);
    server.Accept(std::move(far));
  }
  size_t turn = 0;
  for (auto& frame : Split(input)) {
    players[turn++ % 2]->Send(std::move(frame));
    server.Step();
  }
}
