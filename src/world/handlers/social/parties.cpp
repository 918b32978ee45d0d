// What the game server knows about the party service's rooms.

#include "proto/lobby.pb.h"
#include "proto/player.pb.h"
#include "world/handlers/social/friends.h"
#include "world/routes.h"

namespace world {
namespace {

// A party's stage is new to leaders who play since not long ago.
proto::PartySearchResponse FindFirstClears(Request& request) {
  constexpr uint32_t kNewPlayersLevel = 30;
  proto::PartySearchResponse reply;
  const auto wanted = request.Body<proto::PartySearchRequest>();
  for (const auto& party : wanted.parties()) {
    const auto* leader = FindNeighbour(request, party.leader_id());
    (*reply.mutable_is_first_clear())[party.party_id()] = leader && leader->job_level() < kNewPlayersLevel;
  }
  return reply;
}

const Routes partyRoutes = {{"/battle/party/search", FindFirstClears}};

}  // namespace
}  // namespace world
