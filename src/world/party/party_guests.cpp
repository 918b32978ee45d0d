#include "world/party/party_guests.h"

#include <algorithm>

#include "world/party/party_rooms.h"

namespace world {

using LumoParty::PartyRequest;
using LumoParty::PartyResponse;
using LumoParty::Room;

namespace {

std::string ValueOf(const LumoParty::CustomProperty& property, const std::string& key) {
  const auto found = property.map().find(key);
  return found == property.map().end() ? "" : found->second;
}

}  // namespace

PartyGuests::PartyGuests(PartyRooms& rooms, const proto::PlayerSummaryList& list) : rooms(rooms) {
  for (const auto& player : list.players()) players.emplace(player.player_id(), player);
  const OwnParty parties[] = {{59001, {59002}, "Cake run", 111002, false},
                              {59107, {59101, 59106}, "Climbers", 112001, true},
                              {59003, {}, "Boots off", 0, false}};
  for (const auto& party : parties) {
    if (Knows(party.leader)) Lead(party);
  }
}

void PartyGuests::Lead(const OwnParty& party) {
  PartyRequest request;
  *request.mutable_join_room() = Entry(party.leader, "");
  request.mutable_join_room()->set_type(LumoParty::JoinType::Create);
  auto& room = *request.mutable_join_room()->mutable_room_property()->mutable_map();
  room["name"] = party.name;
  room["leader_hope"] = "1";
  if (party.stageId != 0) room["stage_id"] = std::to_string(party.stageId);
  if (party.needsApproval) room["approval"] = "1";
  Send(party.leader, request);
  const std::string id = rooms.FindRoom(party.leader)->id();
  for (const uint64_t member : party.members) Join(member, id);
}

void PartyGuests::Hear(uint64_t guestId, const PartyResponse& notice) {
  if (notice.response_case() == PartyResponse::kApplyRoomRequest) {
    Later([this, guestId, applicant = notice.sender_player_id()] {
      PartyRequest request;
      request.set_accept_room_request(applicant);
      Send(guestId, request);
    });
  } else if (notice.response_case() == PartyResponse::kAcceptRoomRequest) {
    Later([this, guestId, room = notice.accept_room_request()] { Join(guestId, room); });
  } else if (notice.response_case() == PartyResponse::kRaiseEvent && notice.raise_event().code() == 3) {
    Later([this, guestId, successor = notice.sender_player_id()] {  // they gladly let others lead
      PartyRequest request;
      request.set_change_leader(successor);
      Send(guestId, request);
    });
  }
}

void PartyGuests::BeInvited(uint64_t guestId, const std::string& roomId) {
  Later([this, guestId, roomId] { Join(guestId, roomId); });
}

void PartyGuests::Step(int64_t nowMs) {
  now = nowMs;
  while (!plans.empty() && plans.begin()->first <= now) {
    const auto action = plans.extract(plans.begin()).mapped();
    action();
  }
  for (const auto& [guestId, player] : players) {
    if (const Room* const room = rooms.FindRoom(guestId)) FollowLeader(guestId, Room(*room));
  }
  if (now >= nextAsking) {
    nextAsking = now + kAskingPauseMs;
    AskToJoinOthers();
  }
}

void PartyGuests::AskToJoinOthers() {
  constexpr int kComeByThemselves = 2;
  for (const auto& [guestId, player] : players) {
    if (rooms.FindRoom(guestId)) continue;
    LumoParty::PartySearchRequest search;
    search.mutable_player()->set_power(player.power());
    search.mutable_player()->set_job_level(player.job_level());
    search.set_guild_id(player.guild_id());
    const auto open = rooms.Search(search);
    for (const auto& found : open.rooms()) {
      if (Knows(found.leader_player_id()) || asked[found.id()] >= kComeByThemselves) continue;
      ++asked[found.id()];
      PartyRequest request;
      *request.mutable_apply_room_request() = Entry(guestId, found.id());
      return Send(guestId, request);
    }
  }
}

// In the lobby with the leader, on the same stage and ready.
void PartyGuests::FollowLeader(uint64_t guestId, const Room& room) {
  const auto self = std::ranges::find(room.players(), guestId, &LumoParty::Player::id);
  PartyRequest request;
  auto& changes = *request.mutable_change_player_property()->mutable_map();
  const auto want = [&](const std::string& key, const std::string& value) {
    if (ValueOf(self->property(), key) != value) changes[key] = value;
  };
  want("stage_id", ValueOf(room.property(), "stage_id"));
  want("b_seq", ValueOf(room.property(), "seq"));
  for (const char* flag : {"in_lobby", "playable", "ready"}) want(flag, "1");
  if (!changes.empty()) Send(guestId, request);
}

void PartyGuests::Join(uint64_t guestId, const std::string& roomId) {
  PartyRequest request;
  *request.mutable_join_room() = Entry(guestId, roomId);
  Send(guestId, request);
}

LumoParty::JoinRoom PartyGuests::Entry(uint64_t guestId, const std::string& roomId) const {
  const auto& player = players.at(guestId);
  LumoParty::JoinRoom entry;
  entry.set_type(LumoParty::JoinType::Join);
  entry.set_room_id(roomId);
  entry.set_player_id(guestId);
  auto& property = *entry.mutable_player_property()->mutable_map();
  property["nickname"] = player.nickname();
  property["power"] = std::to_string(player.power());
  property["job_level"] = std::to_string(player.job_level());
  property["guild_id"] = std::to_string(player.guild_id());
  return entry;
}

void PartyGuests::Send(uint64_t guestId, PartyRequest request) const { rooms.Handle(guestId, request); }

}  // namespace world
