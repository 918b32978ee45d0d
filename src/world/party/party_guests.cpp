#include "world/party/party_guests.h"

#include <algorithm>

#include "features/social/party/rules/party_event.h"
#include "world/party/party_rooms.h"

namespace world {

using LumoParty::PartyRequest;
using LumoParty::PartyResponse;
using LumoParty::Room;

namespace {

constexpr uint32_t kUsualStage = 111002;
constexpr uint32_t kReadyState = 1, kBattleState = 2;

std::string ValueOf(const LumoParty::CustomProperty& property, const std::string& key) {
  const auto found = property.map().find(key);
  return found == property.map().end() ? "" : found->second;
}

uint32_t NumberIn(const Room& room, const std::string& key) {
  const std::string text = ValueOf(room.property(), key);
  return text.empty() ? 0 : static_cast<uint32_t>(std::stoul(text));
}

}  // namespace

PartyGuests::PartyGuests(PartyRooms& rooms, const proto::PlayerSummaryList& list) : rooms(rooms) {
  for (const auto& player : list.players()) players.emplace(player.player_id(), player);
  const OwnParty parties[] = {{59001, {59002}, "Cake run", 111002, false},
                              {59107, {59101, 59106}, "Climbers", 112004, true},
                              {59003, {}, "Boots off", 0, false}};
  for (const auto& party : parties) {
    if (Knows(party.leader)) Lead(party);
  }
}

void PartyGuests::Lead(const OwnParty& party) {
  PartyRequest request;
  const std::string id = std::to_string(party.leader);  // what they write in the chat names it
  *request.mutable_join_room() = Entry(party.leader, id);
  request.mutable_join_room()->set_type(LumoParty::JoinType::Create);
  auto& room = *request.mutable_join_room()->mutable_room_property()->mutable_map();
  room["name"] = party.name;
  room["leader_hope"] = "1";
  if (party.stageId != 0) room["stage_id"] = std::to_string(party.stageId);
  if (party.needsApproval) room["approval"] = "1";
  Send(party.leader, request);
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
  } else if (notice.response_case() == PartyResponse::kAutoMatchingSuccess) {
    Later([this, guestId, room = notice.auto_matching_success().room_id()] { Join(guestId, room); });
  } else if (notice.response_case() == PartyResponse::kRaiseEvent &&
             notice.raise_event().code() == static_cast<int32_t>(social::party::PartyEvCode::LeaderHopeApply)) {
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
    const Room* const room = rooms.FindRoom(guestId);
    if (!room) continue;
    FollowLeader(guestId, Room(*room));
    if (room->leader_player_id() == guestId) LeadOthers(guestId, Room(*room));
  }
  if (now >= nextAsking) {
    nextAsking = now + kAskingPauseMs;
    AskToJoinOthers();
    AnswerMatching();
  }
}

std::vector<uint64_t> PartyGuests::InParties() const {
  std::vector<uint64_t> ids;
  for (const auto& [guestId, player] : players)
    if (rooms.FindRoom(guestId)) ids.push_back(guestId);
  return ids;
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

// One of them looks for partners for the same stage, and the service brings them together.
void PartyGuests::AnswerMatching() {
  for (const uint32_t stageId : rooms.WantedStages()) {
    const auto free =
        std::ranges::find_if(players, [this](const auto& player) { return !rooms.FindRoom(player.first); });
    if (free == players.end()) return;
    PartyRequest request;
    request.mutable_auto_matching_start_stage()->set_stage_id(stageId);
    Send(free->first, request);
  }
}

std::map<std::string, PartyGuests::BattleParty> PartyGuests::ByBattle() const {
  std::map<std::string, BattleParty> parties;
  for (const auto& [guestId, player] : players) {
    const Room* const room = rooms.FindRoom(guestId);
    if (!room) continue;
    auto& party = parties[BattleOf(*room)];
    party.guests.push_back(guestId);
    if (room->leader_player_id() == guestId && NumberIn(*room, "state") == kReadyState)
      party.stageId = NumberIn(*room, "stage_id");
  }
  return parties;
}

void PartyGuests::BeginBattle(const std::string& battle) {
  for (const auto& [guestId, player] : players) {
    const Room* const room = rooms.FindRoom(guestId);
    if (!room || room->leader_player_id() != guestId || BattleOf(*room) != battle) continue;
    const uint32_t next = NumberIn(*room, "seq") + 1;
    return ChangeRoom(guestId, {{"state", std::to_string(kBattleState)}, {"seq", std::to_string(next)}});
  }
}

// What the leader decides, the others see in the room's state.
void PartyGuests::LeadOthers(uint64_t guestId, const Room& room) {
  const auto areAll = [&](const std::string& flag) {
    return std::ranges::all_of(room.players(), [&](const auto& player) {
      return !player.is_inactive() && ValueOf(player.property(), flag) == "1";
    });
  };
  if (std::ranges::all_of(room.players(), [this](const auto& player) { return Knows(player.id()); })) return;
  if (NumberIn(room, "stage_id") == 0) return ChangeRoom(guestId, {{"stage_id", std::to_string(kUsualStage)}});
  if (!areAll("in_lobby")) return;
  const uint32_t state = NumberIn(room, "state");
  if (state == kBattleState) {
    // The lobby that they have come back to counts the battle; the last one stays open while the battle loads.
    const bool areBack = std::ranges::all_of(room.players(), [&](const auto& player) {
      return Knows(player.id()) || ValueOf(player.property(), "b_seq") == ValueOf(room.property(), "seq");
    });
    if (areBack) ChangeRoom(guestId, {{"state", ""}});
    return;
  }
  const bool isMatched = NumberIn(room, "auto_match") != 0;  // such parties start by themselves
  if (state == 0 && areAll("playable") && (isMatched || areAll("ready")))
    ChangeRoom(guestId, {{"state", std::to_string(kReadyState)}});
}

void PartyGuests::ChangeRoom(uint64_t leaderId, const std::map<std::string, std::string>& changes) const {
  PartyRequest request;
  request.mutable_change_room_property()->mutable_map()->insert(changes.begin(), changes.end());
  Send(leaderId, request);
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
