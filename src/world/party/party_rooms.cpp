#include "world/party/party_rooms.h"

#include <algorithm>

#include "app/text/alike_names.h"
#include "engine/text/characters.h"
#include "engine/values/date_time.h"
#include "engine/values/guid.h"
#include "features/social/party/rules/party_event.h"
#include "features/social/party/rules/party_name.h"
#include "features/social/party/rules/party_posts.h"
#include "net/chat/chat_category.h"
#include "realtime/relay/op_code.h"

namespace world {
namespace {

using LumoParty::CustomProperty;
using LumoParty::ErrorCode;
using LumoParty::JoinType;
using LumoParty::PartyRequest;
using social::party::PartyEvCode;
using social::party::PlayerProperty;
using social::party::RoomProperty;

// The id in the names of the party's realtime rooms. Only the service may set it.
constexpr const char* kIdentity = "uuid";
constexpr const char* kNickname = "nickname";
constexpr const char *kVisibility = "visibility", *kApproval = "approval";

struct PartyRefusal {
  ErrorCode::Enum code;
};

void RequireThat(bool condition, ErrorCode::Enum code) {
  if (!condition) throw PartyRefusal{code};
}

// Limits the size of requests. Those of the client are always smaller.
void RequireSize(const PartyRequest& request) {
  constexpr size_t kLongestRequest = 4000;  // bytes
  const std::string& post = request.raise_event().message();
  const bool isShort = engine::CountCharacters(post) <= realtime::kLongestPost &&
                       std::ranges::count(post, '\n') <= realtime::kMostLineBreaks;
  RequireThat(isShort && request.ByteSizeLong() <= kLongestRequest, ErrorCode::Unknown);
}

// The properties that the player's records decide. Empty values are removed.
CustomProperty RecordsOf(const PartyStanding& player) {
  const auto text = [](auto number) { return number == 0 ? "" : std::to_string(number); };
  CustomProperty records;
  auto& map = *records.mutable_map();
  map["guild_id"] = text(player.guildId);
  map["power"] = text(player.power);
  map["job_level"] = text(player.jobLevel);
  if (!player.nickname.empty()) map[kNickname] = player.nickname;
  return records;
}

bool Contains(const CustomProperty& property, const CustomProperty& changes) {
  return std::ranges::all_of(changes.map(), [&](const auto& change) {
    const auto found = property.map().find(change.first);
    return change.second == (found == property.map().end() ? "" : found->second);
  });
}

void RequirePartyName(const CustomProperty& room) {
  const auto name = room.map().find("name");
  RequireThat(name == room.map().end() || social::party::IsPartyName(name->second), ErrorCode::Unknown);
}

CustomProperty Merged(CustomProperty property, const CustomProperty& changes) {
  for (const auto& [key, value] : changes.map()) {
    (*property.mutable_map())[key] = value;
    if (value.empty()) property.mutable_map()->erase(key);
  }
  return property;
}

// Other members get the whole property when they enter.
void MergeProperty(CustomProperty& property, const CustomProperty& changes) {
  constexpr size_t kLargest = 8000;  // bytes
  CustomProperty merged = Merged(property, changes);
  RequireThat(merged.ByteSizeLong() <= kLargest, ErrorCode::Unknown);
  property = std::move(merged);
}

auto MemberOf(LumoParty::Room& room, uint64_t playerId) {
  RequireThat(HasMember(room, playerId), ErrorCode::PlayerNotFound);
  return std::ranges::find(*room.mutable_players(), playerId, &LumoParty::Player::id);
}

}  // namespace

void PartyRooms::Handle(uint64_t playerId, const PartyRequest& request) {
  Response reply;
  try {
    reply = Answer(playerId, request);
  } catch (const PartyRefusal& refusal) {
    reply.mutable_error()->set_code(refusal.code);
    reply.mutable_error()->set_level(LumoParty::ErrorLevel::Warn);
    reply.mutable_error()->set_message(ErrorCode::Enum_Name(refusal.code));
  }
  reply.set_message_id(request.message_id());
  send(playerId, reply);
  Flush();
}

void PartyRooms::SetPeople(std::map<uint64_t, PartyStanding> latest) {
  for (const auto& [id, standing] : std::exchange(people, std::move(latest))) {
    if (people.contains(id)) continue;
    for (auto& [roomId, room] : rooms) room.applicants.erase(id);
    StopMatching(id);
    if (Room* const room = FindRoomOf(id)) Remove(*room, id);
  }
  for (auto& [id, room] : rooms) {
    for (auto& member : *room.state.mutable_players()) {
      const CustomProperty records = RecordsOf(StandingOf(member.id()));
      if (Contains(member.property(), records)) continue;
      *member.mutable_property() = Merged(member.property(), records);
      TellOfPlayer(room, member.id(), records);
    }
  }
  Flush();
}

PartyStanding PartyRooms::StandingOf(uint64_t playerId) const {
  const auto found = people.find(playerId);
  return found == people.end() ? PartyStanding() : found->second;
}

CustomProperty PartyRooms::WithRecords(uint64_t playerId, CustomProperty property) const {
  const CustomProperty records = RecordsOf(StandingOf(playerId));
  const auto claimed = property.map().find(kNickname);
  if (!records.map().contains(kNickname) && claimed != property.map().end())
    RequireThat(IsFreeName(claimed->second), ErrorCode::Unknown);
  for (const auto& [key, value] : records.map()) (*property.mutable_map())[key] = value;
  return property;
}

// For accounts that have no player yet.
bool PartyRooms::IsFreeName(const std::string& name) const {
  const auto isTheirs = [&name](const auto& player) { return app::AreAlike(player.second.nickname, name); };
  return social::party::IsPartyName(name) && !app::SoundsOfficial(name) && std::ranges::none_of(people, isTheirs);
}

bool PartyRooms::HasBlocked(uint64_t playerId, uint64_t otherId) const {
  const auto player = people.find(playerId);
  return player != people.end() && player->second.blocked.contains(otherId);
}

bool PartyRooms::IsUnwanted(const Room& room, uint64_t playerId) const {
  return room.removed.contains(playerId) || HasBlocked(room.state.leader_player_id(), playerId);
}

bool PartyRooms::IsAdmitted(const Room& room, uint64_t playerId) const {
  const auto admission = room.admitted.find(playerId);
  if (admission == room.admitted.end()) return false;
  return admission->second == room.state.leader_player_id() ||
         (!IsUnwanted(room, playerId) && MeetsConditions(room.state, StandingOf(playerId)));
}

bool PartyRooms::IsCalled(const Room& room, uint64_t playerId) const {
  const bool mayAllCall = IsOpenToCalls(PropertyOf(room.state));
  return std::ranges::any_of(room.posts, [&](const auto& post) {
    const auto& [authorId, readers] = post;
    return (mayAllCall || authorId == room.state.leader_player_id()) && (!readers || readers->contains(playerId));
  });
}

std::optional<ErrorCode::Enum> PartyRooms::ReasonToRefuse(const Room& room, uint64_t playerId, JoinType::Enum way,
                                                          bool asks) const {
  const RoomProperty property = PropertyOf(room.state);
  if (IsFull(room.state)) return ErrorCode::RoomIsFull;
  if (room.matched.contains(playerId)) return std::nullopt;
  // Not even invited players: the lobby waits for exactly the matched ones.
  if (property.IsAutoMatch()) return ErrorCode::AutoMatchingRoom;
  if (IsAdmitted(room, playerId)) return std::nullopt;
  const bool joinsBattles = way == JoinType::Intrude || way == JoinType::Rescue;
  if (property.State() == RoomProperty::StateBattle && !joinsBattles) return ErrorCode::InBattle;

  const PartyStanding player = StandingOf(playerId);
  const bool isCalled = IsCalled(room, playerId);
  const bool isOpen = isCalled || IsVisibleTo(room.state, player);
  if (!isOpen || IsUnwanted(room, playerId) || !MeetsConditions(room.state, player)) return ErrorCode::RoomCondition;
  if (property.Approval() && !isCalled && !asks) return ErrorCode::RoomRequestNotFound;
  return std::nullopt;
}

bool PartyRooms::AreMatchable(uint64_t playerId, uint64_t otherId) {
  const Room* const own = FindRoomOf(playerId);
  const Room* const others = FindRoomOf(otherId);
  const auto admits = [this](const Room* room, uint64_t id) {
    return !room || (!room->removed.contains(id) && MeetsConditions(room->state, StandingOf(id)));
  };
  return !HasBlocked(playerId, otherId) && !HasBlocked(otherId, playerId) && admits(own, otherId) &&
         admits(others, playerId);
}

// Removes players who have blocked the inviter.
LumoParty::InviteRoom PartyRooms::WithoutBlocked(LumoParty::InviteRoom invitation, uint64_t inviterId) const {
  auto& ids = *invitation.mutable_player_ids();
  const auto hasBlocked = [&](uint64_t id) { return HasBlocked(id, inviterId); };
  ids.erase(std::remove_if(ids.begin(), ids.end(), hasBlocked), ids.end());
  return invitation;
}

PartyRooms::Response PartyRooms::Answer(uint64_t playerId, const PartyRequest& request) {
  RequireSize(request);
  switch (request.request_case()) {
    case PartyRequest::kResumeRoom:
      return Resume(playerId, request.resume_room().player_property());
    case PartyRequest::kJoinRoom:
      return Join(playerId, request.join_room());
    case PartyRequest::kApplyRoomRequest:
      return Apply(playerId, request.apply_room_request());
    case PartyRequest::kInviteRoom:
      return Invite(playerId, WithoutBlocked(request.invite_room(), playerId));
    case PartyRequest::kCancelRoomRequest:
      if (const auto room = rooms.find(request.cancel_room_request().room_id()); room != rooms.end()) {
        room->second.applicants.erase(playerId);
      }
      break;
    case PartyRequest::kAcceptRoomRequest:
      AnswerApplicant(RoomLedBy(playerId), request.accept_room_request(), true);
      break;
    case PartyRequest::kRejectRoomRequest:
      AnswerApplicant(RoomLedBy(playerId), request.reject_room_request(), false);
      break;
    case PartyRequest::kLeaveRoom:
      farewells[playerId] = {net::PartyChannel(RoomOf(playerId).state.id()), now};
      Remove(RoomOf(playerId), playerId);
      break;
    case PartyRequest::kKickRoom:
      Kick(RoomLedBy(playerId), request.kick_room());
      break;
    case PartyRequest::kDisbandRoom:
      Disband(RoomLedBy(playerId));
      break;
    case PartyRequest::kChangeLeader:
      ChangeLeader(RoomLedBy(playerId), request.change_leader());
      break;
    case PartyRequest::kChangeRoomProperty:
      RequireThat(!request.change_room_property().map().contains(kIdentity), ErrorCode::Unknown);
      RequirePartyName(request.change_room_property());
      ChangeRoom(RoomLedBy(playerId), request.change_room_property());
      break;
    case PartyRequest::kChangePlayerProperty:
      ChangePlayer(playerId, request.change_player_property());
      break;
    case PartyRequest::kRaiseEvent:
      Raise(playerId, request.raise_event());
      break;
    case PartyRequest::kAutoMatchingStart:  // role and power aren't considered here
      if (FindRoomOf(playerId)) RoomLedBy(playerId);
      RequireThat(seekers.emplace(playerId, std::map<uint32_t, int64_t>()).second,
                  ErrorCode::AutoMatchingAlreadyStarted);
      break;
    case PartyRequest::kAutoMatchingStartStage:
      StartMatching(playerId, request.auto_matching_start_stage().stage_id());
      break;
    case PartyRequest::kAutoMatchingCancelStage:
      CancelMatching(playerId, request.auto_matching_cancel_stage().stage_id());
      break;
    case PartyRequest::kAutoMatchingCancelAll:
      CancelMatching(playerId, 0);
      break;
    case PartyRequest::kAutoMatchingRoomBreak:
      BreakMatchedRoom(RoomOf(playerId));
      break;
    case PartyRequest::REQUEST_NOT_SET:
      throw PartyRefusal{ErrorCode::Unknown};
  }
  return {};
}

void PartyRooms::Disconnected(uint64_t playerId) {
  for (auto& [id, room] : rooms) room.applicants.erase(playerId);
  StopMatching(playerId);
  if (Room* const room = FindRoomOf(playerId)) {
    const auto member = MemberOf(room->state, playerId);
    member->set_is_inactive(true);
    Response notice;
    *notice.mutable_leave_player() = *member;
    TellRoom(*room, notice, playerId);
  }
  Flush();
}

LumoParty::PartySearchResponse PartyRooms::Search(uint64_t playerId,
                                                  const LumoParty::PartySearchRequest& request) const {
  LumoParty::PartySearchResponse found;
  const PartyStanding player = StandingOf(playerId);
  for (const auto& [id, room] : rooms) {
    if (!IsUnwanted(room, playerId) && IsListedFor(room.state, request, player))
      *found.add_rooms() = InfoOf(room.state);
  }
  return found;
}

bool PartyRooms::IsMember(uint64_t playerId, const std::string& roomId) const {
  return rooms.contains(roomId) && HasMember(rooms.at(roomId).state, playerId);
}

bool PartyRooms::MayChat(uint64_t playerId, const std::string& channel) const {
  constexpr int64_t kFarewellMs = 5000;
  const auto farewell = farewells.find(playerId);
  if (farewell != farewells.end() && farewell->second.channel == channel && now - farewell->second.since < kFarewellMs)
    return true;
  return std::ranges::any_of(rooms, [&](const auto& entry) {
    return net::PartyChannel(entry.first) == channel && HasMember(entry.second.state, playerId);
  });
}

// Former members know the names of the party's next realtime rooms, so the membership is checked.
bool PartyRooms::AdmitsToBattle(uint64_t playerId, const std::string& battle) const {
  const auto room = FindByBattle(battle);
  return !room || HasMember(*room, playerId);
}

std::optional<LumoParty::Room> PartyRooms::FindByBattle(const std::string& battle) const {
  for (const auto& [id, room] : rooms)
    if (battle.starts_with(PropertyOf(room.state).UUID() + ".")) return room.state;
  return std::nullopt;
}

void PartyRooms::InviteReaders(uint64_t authorId, const Readers& readers) {
  Room* const room = FindRoomOf(authorId);
  if (!room) return;
  Readers& all = room->posts.try_emplace(authorId, std::set<uint64_t>()).first->second;
  if (!readers)
    all.reset();
  else if (all)
    all->insert(readers->begin(), readers->end());
}

std::vector<uint32_t> PartyRooms::WantedStages() const {
  std::vector<uint32_t> wanted;
  for (const auto& [playerId, stages] : seekers) {
    for (const auto& [stageId, since] : stages) wanted.push_back(stageId);
  }
  return wanted;
}

// ---- into a room

PartyRooms::Response PartyRooms::Resume(uint64_t playerId, const CustomProperty& property) {
  return Enter(RoomOf(playerId), playerId, property);
}

PartyRooms::Response PartyRooms::Join(uint64_t playerId, const LumoParty::JoinRoom& join) {
  if (join.type() == JoinType::Rejoin) return Resume(playerId, join.player_property());
  RequirePartyName(join.room_property());
  const CustomProperty player = WithRecords(playerId, join.player_property());  // refuses before there is a room
  RequireThat(!FindRoomOf(playerId), ErrorCode::AlreadyInRoom);
  if (join.type() == JoinType::Create) {
    RequireThat(!rooms.contains(join.room_id()), ErrorCode::RoomAlreadyExists);
    return Enter(CreateRoom(join.room_id(), join.room_property()), playerId, player);
  }
  if (join.type() == JoinType::Rescue) {
    RequireThat(join.raid_id() != 0, ErrorCode::RoomNotFound);  // 0 would match all parties that aren't at a raid
    for (auto& [id, room] : rooms) {
      const bool isThere = PropertyOf(room.state).RaidId() == join.raid_id();
      if (isThere && !ReasonToRefuse(room, playerId, join.type())) return Enter(room, playerId, player);
    }
    Room& helpers = CreateRoom({}, join.room_property());
    helpers.posts[0] = std::nullopt;  // other helpers have read the same call, of which no member is the author
    return Enter(helpers, playerId, player);
  }

  Room& room = RoomById(join.room_id());
  if (const auto reason = ReasonToRefuse(room, playerId, join.type())) throw PartyRefusal{*reason};
  return Enter(room, playerId, player);
}

PartyRooms::Response PartyRooms::Apply(uint64_t playerId, const LumoParty::JoinRoom& join) {
  Room& room = RoomById(join.room_id());
  if (!PropertyOf(room.state).Approval()) return Join(playerId, join);
  RequireThat(!FindRoomOf(playerId), ErrorCode::AlreadyInRoom);
  if (const auto reason = ReasonToRefuse(room, playerId, JoinType::Join, /*asks=*/true)) throw PartyRefusal{*reason};
  room.applicants[playerId] = PlayerProperty(WithRecords(playerId, join.player_property())).Nickname();
  TellOfApplicant(room, playerId);
  return {};
}

void PartyRooms::TellOfApplicant(const Room& room, uint64_t applicantId) {
  Response notice;
  notice.set_sender_player_id(applicantId);
  notice.set_apply_room_request(room.applicants.at(applicantId));
  Tell(room.state.leader_player_id(), notice);
}

void PartyRooms::AnswerApplicant(Room& room, uint64_t applicantId, bool accepts) {
  RequireThat(room.applicants.erase(applicantId) > 0, ErrorCode::RoomRequestNotFound);
  Response notice;
  if (accepts) {
    room.admitted[applicantId] = room.state.leader_player_id();
    notice.set_accept_room_request(room.state.id());
  } else {
    notice.set_reject_room_request(room.state.id());
  }
  Tell(applicantId, notice);
}

PartyRooms::Response PartyRooms::Invite(uint64_t playerId, const LumoParty::InviteRoom& invitation) {
  Room& room = RoomOf(playerId);
  LumoNotify::NotifyEvent event;
  event.mutable_invited()->set_userid(std::to_string(playerId));
  event.mutable_invited()->set_partyid(room.state.id());
  if (const uint32_t stageId = PropertyOf(room.state).StageId(); stageId != 0)
    event.mutable_invited()->set_stageid(std::to_string(stageId));
  const bool isLeader = room.state.leader_player_id() == playerId;
  int invited = 0;
  for (const uint64_t guest : invitation.player_ids()) {
    if (!people.contains(guest) || HasMember(room.state, guest)) continue;
    // Even players who are offline or in another party, since they may read of it in the chat later.
    if (isLeader || !IsAdmitted(room, guest)) room.admitted[guest] = playerId;
    if (isLeader) room.removed.erase(guest);
    const Room* const own = FindRoomOf(guest);
    // Players who are alone in their party can be invited, because two players may invite each other.
    const bool hasCompany = own && own->state.players_size() > 1;
    if (IsAdmitted(room, guest) && !hasCompany && notify(guest, event)) ++invited;
  }
  Response reply;
  reply.set_invite_room(invited);
  return reply;
}

PartyRooms::Response PartyRooms::Enter(Room& room, uint64_t playerId, const CustomProperty& property) {
  const CustomProperty player = WithRecords(playerId, property);
  if (room.state.players().empty()) {
    room.state.set_leader_player_id(playerId);
    RoomProperty named = PropertyOf(room.state);
    if (named.Name().empty()) named.SetName(PlayerProperty(player).Nickname() + "'s");
    MergeProperty(*room.state.mutable_property(), named.GetDeltaCustomProperty());
  }
  if (!HasMember(room.state, playerId)) {
    StopMatching(playerId);  // it would change the party, for which only its leader may decide
    room.state.add_players()->set_id(playerId);
  }
  room.admitted.erase(playerId);
  room.matched.erase(playerId);
  for (auto& [id, other] : rooms) other.applicants.erase(playerId);

  const auto member = MemberOf(room.state, playerId);
  member->set_is_inactive(false);
  MergeProperty(*member->mutable_property(), player);
  Response notice;
  *notice.mutable_join_player() = *member;
  TellRoom(room, notice, playerId);

  Response reply;
  *reply.mutable_join_room() = room.state;
  return reply;
}

// ---- in a room

void PartyRooms::Remove(Room& room, uint64_t playerId) {
  StopMatching(playerId);
  const auto member = MemberOf(room.state, playerId);
  Response notice;
  *notice.mutable_leave_player() = *member;
  notice.mutable_leave_player()->set_is_inactive(false);  // the player has left, and isn't only offline
  room.state.mutable_players()->erase(member);

  const auto& rest = room.state.players();
  const auto successor = std::ranges::find(rest, false, &LumoParty::Player::is_inactive);
  if (successor == rest.end()) return Disband(room);
  TellRoom(room, notice);
  if (room.state.leader_player_id() == playerId) ChangeLeader(room, successor->id());
}

void PartyRooms::Kick(Room& room, uint64_t playerId) {
  // Players who lost their connection may return. A party that gathers by itself removes slow members without its
  // leader's doing.
  const bool isAbsent = MemberOf(room.state, playerId)->is_inactive();
  const RoomProperty property = PropertyOf(room.state);
  const bool isAutomatic = property.IsAutoMatch() || property.State() == RoomProperty::StateHero;
  if (!isAbsent && !isAutomatic) room.removed.insert(playerId);
  room.posts.erase(playerId);
  std::erase_if(room.admitted, [playerId](const auto& admission) { return admission.second == playerId; });
  Remove(room, playerId);
  Response notice;
  notice.set_kick_player(true);
  Tell(playerId, notice);
}

void PartyRooms::Disband(Room& room) {
  Response notice;
  notice.set_disband_room(true);
  TellRoom(room, notice);
  for (const auto& [applicantId, name] : std::map(room.applicants)) AnswerApplicant(room, applicantId, false);
  seekers.erase(room.state.leader_player_id());
  rooms.erase(std::string(room.state.id()));
}

void PartyRooms::ChangeLeader(Room& room, uint64_t playerId) {
  RequireThat(!MemberOf(room.state, playerId)->is_inactive(), ErrorCode::PlayerIsInactive);
  StopMatching(room.state.leader_player_id());
  room.state.set_leader_player_id(playerId);
  Response notice;
  notice.set_change_leader(playerId);
  TellRoom(room, notice);
  for (const auto& [applicantId, name] : room.applicants) TellOfApplicant(room, applicantId);
}

void PartyRooms::ChangeRoom(Room& room, const CustomProperty& changes) {
  const int32_t visibility = PropertyOf(room.state).Visibility();
  MergeProperty(*room.state.mutable_property(), changes);
  const RoomProperty property = PropertyOf(room.state);
  // The leader can end what posts have opened by choosing the same visibility again.
  const bool isClosed = changes.map().contains(kVisibility) && property.Visibility() >= visibility;
  if (isClosed || (changes.map().contains(kApproval) && property.Approval())) room.posts.clear();
  Response notice;
  *notice.mutable_change_room_property() = changes;
  TellRoom(room, notice);
}

void PartyRooms::ChangePlayer(uint64_t playerId, const CustomProperty& wanted) {
  Room& room = RoomOf(playerId);
  const CustomProperty changes = WithRecords(playerId, wanted);
  MergeProperty(*MemberOf(room.state, playerId)->mutable_property(), changes);
  TellOfPlayer(room, playerId, changes);
}

void PartyRooms::TellOfPlayer(const Room& room, uint64_t playerId, const CustomProperty& changes) {
  Response notice;
  notice.set_sender_player_id(playerId);
  *notice.mutable_change_player_property() = changes;
  TellRoom(room, notice);
}

void PartyRooms::Raise(uint64_t playerId, const LumoParty::RaiseEvent& event) {
  Room& room = RoomOf(playerId);
  const auto code = static_cast<PartyEvCode>(event.code());
  RequireThat(!IsForLeader(code) || room.state.leader_player_id() == playerId, ErrorCode::NotLeader);
  RequireThat(code != PartyEvCode::LeaderHopeApply || PropertyOf(room.state).LeaderHope(), ErrorCode::NotLeader);
  // An absent leader can't answer, which counts as consent.
  if (code == PartyEvCode::LeaderHopeApply && MemberOf(room.state, room.state.leader_player_id())->is_inactive())
    return ChangeLeader(room, playerId);
  Response notice;
  notice.set_sender_player_id(playerId);
  *notice.mutable_raise_event() = event;
  if (event.group() == LumoParty::ReceiverGroup::Leader) return Tell(room.state.leader_player_id(), notice);
  TellRoom(room, notice, event.group() == LumoParty::ReceiverGroup::Others ? playerId : 0);
}

// ---- auto matching

void PartyRooms::StartMatching(uint64_t playerId, uint32_t stageId) {
  if (FindRoomOf(playerId)) RequireThat(!IsFull(RoomLedBy(playerId).state), ErrorCode::RoomIsFull);
  RequireThat(seekers[playerId].emplace(stageId, now).second, ErrorCode::AutoMatchingAlreadyStarted);
  Response notice;
  notice.mutable_auto_matching_start_stage()->set_stage_id(stageId);
  notice.mutable_auto_matching_start_stage()->set_start_at(engine::DateTime::UtcNow().ToUnixSeconds());
  TellParty(playerId, notice);

  // A player without a party can be matched with another player or with a party. Two parties are never merged.
  for (const auto& [otherId, stages] : seekers) {
    if (otherId == playerId || !stages.contains(stageId) || !AreMatchable(playerId, otherId)) continue;
    const Room* const own = FindRoomOf(playerId);
    const Room* const others = FindRoomOf(otherId);
    if ((own && (others || IsFull(own->state))) || (others && IsFull(others->state))) continue;
    return Match(own ? std::vector{playerId, otherId} : std::vector{otherId, playerId}, stageId);
  }
}

void PartyRooms::CancelMatching(uint64_t playerId, uint32_t stageId) {
  const auto seeker = seekers.find(playerId);
  RequireThat(seeker != seekers.end() && (stageId == 0 || seeker->second.erase(stageId) > 0),
              ErrorCode::AutoMatchingNotStarted);
  if (stageId == 0 || seeker->second.empty()) seekers.erase(seeker);
  Response notice;
  stageId == 0 ? notice.set_auto_matching_cancel_all(true) : notice.set_auto_matching_cancel_stage(stageId);
  TellParty(playerId, notice);
}

void PartyRooms::StopMatching(uint64_t playerId) {
  if (seekers.contains(playerId)) CancelMatching(playerId, 0);
}

void PartyRooms::Step(int64_t nowMs) {
  now = nowMs;
  for (const auto& [playerId, stages] : std::map(seekers)) {
    const auto overdue =
        std::ranges::find_if(stages, [&](const auto& stage) { return now - stage.second >= kMatchingTimeoutMs; });
    if (overdue != stages.end()) Match({playerId}, overdue->first);
  }
  Flush();
}

// Only the first player may already have a room.
void PartyRooms::Match(const std::vector<uint64_t>& playerIds, uint32_t stageId) {
  Room* const existing = FindRoomOf(playerIds.front());
  Room& room = existing ? *existing : CreateRoom({}, RoomProperty::Default());
  RoomProperty matched;
  matched.SetAutoMatchCompleted(true);
  matched.SetStageId(stageId);
  ChangeRoom(room, matched.GetDeltaCustomProperty());

  Response notice;
  auto& success = *notice.mutable_auto_matching_success();
  success.set_room_id(room.state.id());
  success.set_stage_id(stageId);
  success.set_total(static_cast<int>(playerIds.size()) + (existing ? room.state.players_size() - 1 : 0));
  success.set_timeout(playerIds.size() == 1);
  for (const uint64_t playerId : playerIds) {
    seekers.erase(playerId);
    if (!HasMember(room.state, playerId)) room.matched.insert(playerId);
    TellParty(playerId, notice);
  }
}

void PartyRooms::BreakMatchedRoom(Room& room) {
  RoomProperty property = PropertyOf(room.state);
  property.SetAutoMatchCompleted(false);
  ChangeRoom(room, property.GetDeltaCustomProperty());
}

// ---- finding and telling

PartyRooms::Room& PartyRooms::CreateRoom(std::string id, const CustomProperty& property) {
  // An invitation or a post can pass the id on, so nobody else may guess it.
  if (id.empty()) id = engine::Guid::New().ToString();
  Room& room = rooms[id];
  room.state.set_id(id);
  MergeProperty(*room.state.mutable_property(), property);
  RoomProperty identity;
  // A random id, so that nobody else can create the party's realtime rooms.
  identity.SetUUID(engine::Guid::New().ToString());
  MergeProperty(*room.state.mutable_property(), identity.GetDeltaCustomProperty());
  return room;
}

PartyRooms::Room* PartyRooms::FindRoomOf(uint64_t playerId) {
  const auto found =
      std::ranges::find_if(rooms, [&](const auto& entry) { return HasMember(entry.second.state, playerId); });
  return found == rooms.end() ? nullptr : &found->second;
}

PartyRooms::Room& PartyRooms::RoomById(const std::string& id) {
  RequireThat(rooms.contains(id), ErrorCode::RoomNotFound);
  return rooms.at(id);
}

PartyRooms::Room& PartyRooms::RoomOf(uint64_t playerId) {
  Room* const room = FindRoomOf(playerId);
  RequireThat(room != nullptr, ErrorCode::NotInRoom);
  return *room;
}

PartyRooms::Room& PartyRooms::RoomLedBy(uint64_t playerId) {
  Room& room = RoomOf(playerId);
  RequireThat(room.state.leader_player_id() == playerId, ErrorCode::NotLeader);
  return room;
}

void PartyRooms::TellRoom(const Room& room, const Response& notice, uint64_t except) {
  for (const auto& member : room.state.players()) {
    if (member.id() != except) Tell(member.id(), notice);
  }
}

void PartyRooms::TellParty(uint64_t playerId, const Response& notice) {
  if (const Room* const room = FindRoomOf(playerId)) return TellRoom(*room, notice);
  Tell(playerId, notice);
}

void PartyRooms::Flush() {
  for (const auto& [playerId, notice] : std::exchange(outbox, {})) send(playerId, notice);
}

}  // namespace world
