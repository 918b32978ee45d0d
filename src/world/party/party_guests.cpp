#include "world/party/party_guests.h"

#include <algorithm>
#include <limits>
#include <set>

#include "features/social/party/rules/party_event.h"
#include "world/party/party_rooms.h"

namespace world {

using LumoParty::PartyRequest;
using LumoParty::PartyResponse;
using LumoParty::Room;
using social::party::PlayerProperty;
using social::party::RoomProperty;

namespace {

constexpr uint32_t kUsualStage = 111002;

}  // namespace

PartyGuests::PartyGuests(PartyRooms& rooms, const proto::PlayerSummaryList& list) : rooms(rooms) {
  for (const auto& player : list.players()) players.emplace(player.player_id(), player);
  FoundParties();
}

void PartyGuests::FoundParties() {
  const OwnParty parties[] = {{59001, {59002}, "Cake run", 111002, false},
                              {59107, {59101, 59106}, "Climbers", 112004, true},
                              {59003, {}, "Boots off", 0, false}};
  for (const auto& party : parties) {
    if (Knows(party.leader) && !rooms.FindRoom(party.leader)) Lead(party);
  }
}

void PartyGuests::Lead(const OwnParty& party) {
  PartyRequest request;
  const std::string id = std::to_string(party.leader);
  *request.mutable_join_room() = Entry(party.leader, id);
  request.mutable_join_room()->set_type(LumoParty::JoinType::Create);
  RoomProperty room;
  room.SetName(party.name);
  room.SetLeaderHope(true);
  room.SetStageId(party.stageId);
  room.SetApproval(party.needsApproval);
  *request.mutable_join_room()->mutable_room_property() = room.GetDeltaCustomProperty();
  Send(party.leader, request);
  if (!rooms.FindRoom(party.leader)) return;  // players have taken the party over
  playerSeenAt[id] = std::numeric_limits<int64_t>::max();
  rooms.InviteReaders(party.leader, std::nullopt);  // sample lines in the chat refer to its id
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
    // Bots always hand over the leadership.
    Later([this, guestId, successor = notice.sender_player_id()] {
      PartyRequest request;
      request.set_change_leader(successor);
      Send(guestId, request);
    });
  }
}

bool PartyGuests::BeInvited(uint64_t guestId, const std::string& roomId) {
  if (rooms.FindRoom(guestId)) return false;
  Later([this, guestId, roomId] {
    if (!rooms.FindRoom(guestId)) Join(guestId, roomId);
  });
  return true;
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
    if (IsDeserted(*room)) {
      PartyRequest request;
      request.set_leave_room(true);
      Send(guestId, request);
      continue;
    }
    FollowLeader(guestId, Room(*room));
    if (room->leader_player_id() == guestId) LeadOthers(guestId, Room(*room));
  }
  if (now >= nextAsking) {
    nextAsking = now + kAskingPauseMs;
    FoundParties();
    AskToJoinOthers();
    AnswerMatching();
  }
}

// Matched players may enter after the bot, and players who are only offline may return for ten minutes.
bool PartyGuests::IsDeserted(const Room& room) {
  constexpr int64_t kArrivalMs = 30'000, kEmptyMs = 5000, kOfflineMs = 600'000;
  const auto isPlayer = [this](const auto& member) { return !Knows(member.id()); };
  const auto isOnline = [&](const auto& member) { return isPlayer(member) && !member.is_inactive(); };
  int64_t& seenAt = playerSeenAt.try_emplace(room.id(), now + kArrivalMs).first->second;
  if (std::ranges::any_of(room.players(), isOnline)) seenAt = now;
  return now - seenAt > (std::ranges::any_of(room.players(), isPlayer) ? kOfflineMs : kEmptyMs);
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
    const auto open = rooms.Search(guestId, search);
    for (const auto& found : open.rooms()) {
      if (Knows(found.leader_player_id()) || asked[found.id()] >= kComeByThemselves) continue;
      ++asked[found.id()];
      PartyRequest request;
      *request.mutable_apply_room_request() = Entry(guestId, found.id());
      return Send(guestId, request);
    }
  }
}

// Lets a bot search for the same stages as players, so that the service matches them.
void PartyGuests::AnswerMatching() {
  std::set<uint64_t> matched;
  for (const uint32_t stageId : rooms.WantedStages()) {
    if (std::ranges::count(rooms.WantedStages(), stageId) == 0) continue;  // the player has found a party meanwhile
    const auto match = std::ranges::find_if(players, [&](const auto& player) {
      return !matched.contains(player.first) && MatchFor(stageId, player.first);
    });
    if (match != players.end()) matched.insert(match->first);
  }
}

bool PartyGuests::MatchFor(uint32_t stageId, uint64_t guestId) const {
  if (rooms.FindRoom(guestId)) return false;
  PartyRequest request;
  request.mutable_auto_matching_start_stage()->set_stage_id(stageId);
  Send(guestId, request);
  if (!rooms.IsSeeking(guestId)) return true;
  request.set_auto_matching_cancel_all(guestId);
  Send(guestId, request);
  return false;
}

std::map<std::string, PartyGuests::BattleParty> PartyGuests::ByBattle() const {
  std::map<std::string, BattleParty> parties;
  for (const auto& [guestId, player] : players) {
    const Room* const room = rooms.FindRoom(guestId);
    if (!room) continue;
    auto& party = parties[BattleOf(*room)];
    party.guests.push_back(guestId);
    const RoomProperty property(room->property());
    if (room->leader_player_id() == guestId && property.State() == RoomProperty::StateReady)
      party.stageId = property.StageId();
  }
  return parties;
}

void PartyGuests::BeginBattle(const std::string& battle) {
  for (const auto& [guestId, player] : players) {
    const Room* const room = rooms.FindRoom(guestId);
    if (!room || room->leader_player_id() != guestId || BattleOf(*room) != battle) continue;
    RoomProperty property(room->property());
    property.SetState(RoomProperty::StateBattle);
    property.SetSequence(property.Sequence() + 1);
    return ChangeRoom(guestId, property);
  }
}

// As a leader, a bot selects the stage and starts the battle by changing the room's state.
void PartyGuests::LeadOthers(uint64_t guestId, const Room& room) {
  const auto areAll = [&](bool (PlayerProperty::*flag)() const) {
    return std::ranges::all_of(room.players(), [&](const auto& player) {
      return !player.is_inactive() && (PlayerProperty(player.property()).*flag)();
    });
  };
  if (std::ranges::all_of(room.players(), [this](const auto& player) { return Knows(player.id()); })) return;
  RoomProperty property(room.property());
  if (property.StageId() == 0) {
    property.SetStageId(kUsualStage);
    return ChangeRoom(guestId, property);
  }
  if (!areAll(&PlayerProperty::IsInLobby)) return;
  if (property.State() == RoomProperty::StateBattle) {
    // The players have returned when their lobby has counted the battle. Until then, the last lobby may still be open.
    const bool areBack = std::ranges::all_of(room.players(), [&](const auto& player) {
      return Knows(player.id()) || PlayerProperty(player.property()).BattleSequence() == property.Sequence();
    });
    if (!areBack) return;
    property.SetState(RoomProperty::StateNone);
    return ChangeRoom(guestId, property);
  }
  // Matched parties start automatically.
  if (property.State() != RoomProperty::StateNone || !areAll(&PlayerProperty::IsPlayable)) return;
  if (!property.IsAutoMatch() && !areAll(&PlayerProperty::IsReady)) return;
  property.SetState(RoomProperty::StateReady);
  ChangeRoom(guestId, property);
}

void PartyGuests::ChangeRoom(uint64_t leaderId, const RoomProperty& wanted) const {
  PartyRequest request;
  *request.mutable_change_room_property() = wanted.GetDeltaCustomProperty();
  Send(leaderId, request);
}

// Makes a bot follow the leader's stage and report that it is ready.
void PartyGuests::FollowLeader(uint64_t guestId, const Room& room) {
  const auto self = std::ranges::find(room.players(), guestId, &LumoParty::Player::id);
  const RoomProperty leaders(room.property());
  PlayerProperty wanted(self->property());
  wanted.SetStageId(leaders.StageId());
  wanted.SetBattleSequence(leaders.Sequence());
  wanted.SetIsInLobby(true);
  wanted.SetIsPlayable(true);
  wanted.SetIsReady(true);
  PartyRequest request;
  *request.mutable_change_player_property() = wanted.GetDeltaCustomProperty();
  if (!request.change_player_property().map().empty()) Send(guestId, request);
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
  PlayerProperty property;
  property.SetNickname(player.nickname());
  *entry.mutable_player_property() = property.GetDeltaCustomProperty();
  return entry;
}

void PartyGuests::Send(uint64_t guestId, PartyRequest request) const { rooms.Handle(guestId, request); }

}  // namespace world
