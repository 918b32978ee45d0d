#include "features/social/lobby/requests/first_clears.h"

#include "net/api/bonus_api.h"
#include "proto/lobby.pb.h"
#include "streaming/party.pb.h"

namespace social {
namespace {

engine::Task<std::shared_ptr<const proto::PartySearchResponse>> AskFirstClears(proto::PartySearchRequest request) {
  if (request.parties().empty()) co_return std::make_shared<const proto::PartySearchResponse>();
  co_return co_await net::ReliefApi::SearchedPartyInfo(request);
}

}  // namespace

engine::Task<std::shared_ptr<const proto::PartySearchResponse>> ExecSearchedPartyInfo(
    const LumoParty::PartySearchResponse& found) {
  proto::PartySearchRequest request;
  for (const LumoParty::RoomInfo& room : found.rooms()) {
    if (room.stage_id() == 0) continue;
    proto::PartySearchInfo& party = *request.add_parties();
    party.set_party_id(room.id());
    party.set_stage_id(room.stage_id());
    party.set_leader_id(room.leader_player_id());
  }
  return AskFirstClears(std::move(request));
}

}  // namespace social
