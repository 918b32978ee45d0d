/*
 * Builds the player's requests to the party service: a method fills one field of a new
 * PartyRequest and hands it to the base class's WriteWithResponseAsync, which numbers it and
 * returns a task for the matching answer. Creating, joining and rejoining share Enter, which
 * checks the player and lets only a room or an error through. The argument checks run before
 * anything is written, and as the public methods aren't coroutines, their errors are thrown at the
 * call itself rather than on awaiting the task.
 */
#include "realtime/grpc/connect_streaming_hub.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "engine/text/names.h"

namespace realtime {
namespace {

using Response = ConnectStreamingHub::Response;
using LumoParty::JoinType;
using LumoParty::PartyRequest;

// An id of 0 counts as missing.
void RequirePlayer(uint64_t playerId) {
  if (playerId != 0) return;
  throw engine::ArgumentError(engine::Format("Required parameter does not set. playerId:{0}.", playerId), "playerId");
}

// The message shows both values, but the error names a single parameter: with a blank room and
// player 0 it is "playerId", with a blank room and player 5 it is "roomId".
void RequireRoomAndPlayer(const std::string& roomId, uint64_t playerId) {
  if (!engine::IsBlank(roomId) && playerId != 0) return;
  throw engine::ArgumentError(
      engine::Format("Required parameter does not set. roomId:{0} playerId:{1}.", roomId, playerId),
      playerId == 0 ? "playerId" : "roomId");
}

// As with the room check above, the player is named first if both ids are 0.
void RequireStageAndPlayer(uint32_t stageId, uint64_t playerId) {
  if (stageId != 0 && playerId != 0) return;
  throw engine::ArgumentError(
      engine::Format("Required parameter does not set. playerId:{0} stageId:{1}.", playerId, stageId),
      playerId == 0 ? "playerId" : "stageId");
}

// Tests the same as RequirePlayer, but with its own message, so an error text shows that resuming
// or entering was refused.
void RequireToEnter(uint64_t playerId) {
  if (playerId != 0) return;
  throw engine::ArgumentError(engine::Format("Invalid request. playerId is required. playerId={0}.", playerId),
                              "playerId");
}

// Leaves the player to Enter, which runs later. If both are missing on a join or rejoin, the error
// is therefore about the room.
void RequireRoom(const std::string& roomId) {
  if (engine::IsBlank(roomId)) throw engine::ArgumentError("RoomId is required.", "roomId");
}

// Fills the fields that applying, creating and rejoining have in common and checks nothing; that
// is up to the callers. The room property and the raid id stay unset.
LumoParty::JoinRoom Join(JoinType::Enum type, const std::string& roomId, uint64_t playerId,
                         const LumoParty::CustomProperty& playerProperty) {
  LumoParty::JoinRoom join;
  join.set_type(type);
  join.set_room_id(roomId);
  join.set_player_id(playerId);
  *join.mutable_player_property() = playerProperty;
  return join;
}

// `answer` is taken by value so that the coroutine owns the task while it is suspended. A
// reference would point to Enter's temporary, which is gone by then.
Response TakeRoomOrError(Response answer) {
  const auto response = co_await answer;
  // An error passes as a normal response, so callers must check for null first, then for an error,
  // before they read the room.
  if (response->has_error() || response->has_join_room()) co_return response;
  engine::LogError("Invalid join response.");
  co_return nullptr;
}

}  // namespace

// The answer isn't filtered as it is for Enter: whatever the service replies under this request's
// number is returned.
Response ConnectStreamingHub::ResumeRoomAsync(uint64_t playerId, const Property& playerProperty) {
  RequireToEnter(playerId);
  PartyRequest request;
  // The first mutable_ call creates the nested message and later ones return the same, so both
  // fields end up in one message.
  request.mutable_resume_room()->set_player_id(playerId);
  *request.mutable_resume_room()->mutable_player_property() = playerProperty;
  return WriteWithResponseAsync(request);
}

// Uses the same message as a join, with type Join. Only the field of PartyRequest that holds it
// makes it an application instead of an entry.
Response ConnectStreamingHub::ApplyRoomAsync(const std::string& roomId, uint64_t playerId,
                                             const Property& playerProperty) {
  RequireRoomAndPlayer(roomId, playerId);
  PartyRequest request;
  *request.mutable_apply_room_request() = Join(JoinType::Join, roomId, playerId, playerProperty);
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::CancelRoomAsync(uint64_t playerId, const std::string& roomId) {
  RequireRoomAndPlayer(roomId, playerId);
  PartyRequest request;
  request.mutable_cancel_room_request()->set_player_id(playerId);
  request.mutable_cancel_room_request()->set_room_id(roomId);
  return WriteWithResponseAsync(request);
}

// The player's id is the whole request, without a nested message; RejectRoomAsync and
// AutoMatchingCancelAllAsync work alike.
Response ConnectStreamingHub::AcceptRoomAsync(uint64_t playerId) {
  RequirePlayer(playerId);
  PartyRequest request;
  request.set_accept_room_request(playerId);
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::RejectRoomAsync(uint64_t playerId) {
  RequirePlayer(playerId);
  PartyRequest request;
  request.set_reject_room_request(playerId);
  return WriteWithResponseAsync(request);
}

// The room id may stay empty, so it isn't checked here. Calls Enter directly because JoinRoomAsync
// refuses the type Create.
Response ConnectStreamingHub::CreateRoomAsync(const Property& roomProperty, uint64_t playerId,
                                              const Property& playerProperty, const std::string& roomId) {
  auto join = Join(JoinType::Create, roomId, playerId, playerProperty);
  *join.mutable_room_property() = roomProperty;
  return Enter(join);
}

// The type decides which id is required. A Rescue with raid id 7 and no room id is accepted, while
// a Join without a room id throws. Enter checks the player afterwards in both cases.
Response ConnectStreamingHub::JoinRoomAsync(const LumoParty::JoinRoom& join) {
  switch (join.type()) {
    case JoinType::Join:
    case JoinType::Accept:
    case JoinType::Auto:
    case JoinType::Intrude:
      RequireRoom(join.room_id());
      return Enter(join);
    case JoinType::Rescue:
      if (join.raid_id() == 0) throw engine::ArgumentError("RaidId is required.", "raidId");
      return Enter(join);
    // Create and Rejoin end here too, as they have methods of their own. A type added to the
    // protocol is refused until it gets a case above.
    default:
      throw engine::ArgumentError(engine::Format("Invalid join type:{0}.", engine::EnumName(join.type())), "type");
  }
}

Response ConnectStreamingHub::RejoinRoomAsync(const std::string& roomId, uint64_t playerId,
                                              const Property& playerProperty) {
  RequireRoom(roomId);
  return Enter(Join(JoinType::Rejoin, roomId, playerId, playerProperty));
}

// The one way to a join_room request, so the player check and the filter for the answer hold for
// creating, joining and rejoining alike.
Response ConnectStreamingHub::Enter(const LumoParty::JoinRoom& join) {
  RequireToEnter(join.player_id());
  PartyRequest request;
  *request.mutable_join_room() = join;
  // The request is written while this argument is evaluated, before the filter starts. On a closed
  // hub the exception therefore comes straight from here.
  return TakeRoomOrError(WriteWithResponseAsync(request));
}

// The request has no data of its own; setting the field is what tells the service which request it
// is. Disbanding and breaking up a matched room do the same.
Response ConnectStreamingHub::LeaveRoomAsync() {
  PartyRequest request;
  request.set_leave_room(true);
  return WriteWithResponseAsync(request);
}

// The id is sent without a check, as in ChangeLeaderAsync.
Response ConnectStreamingHub::KickRoomAsync(uint64_t playerId) {
  PartyRequest request;
  request.set_kick_room(playerId);
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::DisbandRoomAsync() {
  PartyRequest request;
  request.set_disband_room(true);
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::ChangeLeaderAsync(uint64_t playerId) {
  PartyRequest request;
  request.set_change_leader(playerId);
  return WriteWithResponseAsync(request);
}

// The message is copied, so the caller may reuse `changes` as soon as this returns.
Response ConnectStreamingHub::ChangeRoomPropertyAsync(const Property& changes) {
  PartyRequest request;
  *request.mutable_change_room_property() = changes;
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::ChangePlayerPropertyAsync(const Property& changes) {
  PartyRequest request;
  *request.mutable_change_player_property() = changes;
  return WriteWithResponseAsync(request);
}

// Ids are sent in the given order, duplicates included. An empty list still creates the nested
// message, so it goes out as an invitation of nobody.
Response ConnectStreamingHub::InviteAsync(const std::vector<uint64_t>& playerIds) {
  PartyRequest request;
  request.mutable_invite_room()->mutable_player_ids()->Add(playerIds.begin(), playerIds.end());
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::RaiseEventAsync(const LumoParty::RaiseEvent& event) {
  PartyRequest request;
  *request.mutable_raise_event() = event;
  return WriteWithResponseAsync(request);
}

// Player and role must not be 0, but a power of 0 is accepted. With player 0 and role 0 the error
// names "playerId".
Response ConnectStreamingHub::AutoMatchingStartAsync(uint64_t playerId, uint32_t role, uint32_t power) {
  if (playerId == 0 || role == 0) {
    throw engine::ArgumentError(
        engine::Format("Required parameter does not set. playerId:{0} role:{1}.", playerId, role),
        playerId == 0 ? "playerId" : "role");
  }
  PartyRequest request;
  auto& start = *request.mutable_auto_matching_start();
  start.set_player_id(playerId);
  start.set_role(role);
  start.set_power(power);
  return WriteWithResponseAsync(request);
}

// The ids to check are read from the caller's message, which is then copied whole.
Response ConnectStreamingHub::AutoMatchingStartStageAsync(const LumoParty::AutoMatchingStage& stage) {
  RequireStageAndPlayer(stage.stage_id(), stage.player_id());
  PartyRequest request;
  *request.mutable_auto_matching_start_stage() = stage;
  return WriteWithResponseAsync(request);
}

// RequireStageAndPlayer takes the stage first, this method the player. Both are integers, so the
// compiler wouldn't report a swap.
Response ConnectStreamingHub::AutoMatchingCancelStageAsync(uint64_t playerId, uint32_t stageId) {
  RequireStageAndPlayer(stageId, playerId);
  PartyRequest request;
  request.mutable_auto_matching_cancel_stage()->set_player_id(playerId);
  request.mutable_auto_matching_cancel_stage()->set_stage_id(stageId);
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::AutoMatchingCancelAllAsync(uint64_t playerId) {
  RequirePlayer(playerId);
  PartyRequest request;
  request.set_auto_matching_cancel_all(playerId);
  return WriteWithResponseAsync(request);
}

Response ConnectStreamingHub::AutoMatchingRoomBreakAsync() {
  PartyRequest request;
  request.set_auto_matching_room_break(true);
  return WriteWithResponseAsync(request);
}

}  // namespace realtime
