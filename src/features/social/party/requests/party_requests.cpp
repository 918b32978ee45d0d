// The requests of PartySystem. Each checks its preconditions, sends one message, and applies the reply.

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/social/party/rules/party_log.h"
#include "features/social/party/rules/party_system.h"
#include "master/look_up.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "realtime/grpc/connect_streaming_hub.h"
#include "realtime/grpc/party_client.h"

namespace social::party {
namespace {

using engine::Format;
using Outcome = PartySystem::Outcome;

Outcome NotSent() { return engine::Finished(false); }

template <class Log>
Outcome NotSent(Log log, const std::string& reason) {
  log(reason);
  return NotSent();
}

Outcome AwaitReply(engine::Task<realtime::PartyResponse> pending,
                   std::function<void(const LumoParty::PartyResponse&)> onAccepted) {
  const realtime::PartyResponse reply = co_await pending;
  if (!reply) throw engine::InvalidOperation("The party service answered a join with neither a room nor an error.");
  if (reply->has_error()) {
    const auto& error = reply->error();
    const auto text = Format("code:{0} message:{1}", static_cast<int>(error.code()), error.message());
    if (PartyLog::OrHigher(PartyLogLevel::Error))
      error.level() == LumoParty::ErrorLevel::Warn ? engine::LogWarning(text) : engine::LogError(text);
    co_return false;
  }
  if (onAccepted) onAccepted(*reply);
  co_return true;
}

engine::Task<int32_t> AwaitInvited(engine::Task<realtime::PartyResponse> reply) {
  if (!co_await AwaitReply(reply, {})) co_return 0;
  co_return reply.Get()->invite_room();
}

LumoParty::AutoMatchingStage MatchingStage(uint64_t playerId, uint32_t stageId) {
  const auto area = master::Find<pmaster::Area>(master::Find<pmaster::Stage>(stageId)->area_id());
  const uint32_t type = master::Find<pmaster::Contents>(area->contents_id())->type();
  LumoParty::AutoMatchingStage stage;
  stage.set_player_id(playerId);
  stage.set_stage_id(stageId);
  stage.set_contents_type(type);
  if (type == proto::ContentsType::RiskDungeon) stage.set_risk(dungeons::DungeonRiskUtil::GetStoredRisk(area->id()));
  return stage;
}

}  // namespace

bool PartySystem::CanRequest(std::string_view action, std::initializer_list<Need> needs,
                             std::string_view detail) const {
  if (IsOffline()) return false;
  if (disposed) throw engine::ObjectDisposed("PartySystem");
  if (!IsConnectedAndReady()) {
    engine::LogError(localPlayer ? "Is not connected." : "Local player has not been initialized.");
    return false;
  }
  for (const Need need : needs) {
    const char* const reason = Unmet(need);
    if (!reason) continue;
    engine::LogError(Format("Failed to {0}. {1}{2}", action, reason, detail));
    return false;
  }
  return true;
}

const char* PartySystem::Unmet(Need need) const {
  switch (need) {
    case Need::InRoom:
      return currentRoom ? nullptr : "Is not in room.";
    case Need::NoRoom:
      return currentRoom ? "Already in room." : nullptr;
    case Need::Leader:
      return currentRoom ? Unmet(Need::LeaderOrAlone) : Unmet(Need::InRoom);
    case Need::LeaderOrAlone:
      return currentRoom && !IsLeader() ? "Is not a leader." : nullptr;
    case Need::NoMatching:
      return matching.IsRunning() ? "Auto matching is running." : nullptr;
  }
  return nullptr;
}

Outcome PartySystem::Request(Reply reply, OnAccepted onAccepted) {
  return Keep(AwaitReply(std::move(reply), std::move(onAccepted)));
}

// Sent changes count as known to the service, so that a change back to the announced value is sent, too.
Outcome PartySystem::SendChanges(PropertyBase& property,
                                 Reply (realtime::ConnectStreamingHub::*send)(const CustomProperty&)) {
  const auto changes = property.GetDeltaCustomProperty();
  if (changes.map().empty()) {
    PartyLog::Debug("Skip update property. Not changed.");
    co_return true;
  }
  const PartyRoomPtr room = currentRoom;  // keeps the room alive, because it may own the property
  property.Sent(changes);
  const bool isAccepted = co_await AwaitReply((connection.get()->*send)(changes), {});
  if (!isAccepted) property.Refused(changes);
  co_return isAccepted;
}

// ---- into a room

engine::Task<std::shared_ptr<const LumoParty::PartySearchResponse>> PartySystem::SearchRooms(uint32_t stageId,
                                                                                             uint64_t guildId,
                                                                                             bool isGuildMemberOnly,
                                                                                             int32_t maxPlayerCount) {
  if (IsOffline()) return engine::Finished(std::make_shared<const LumoParty::PartySearchResponse>());
  LumoParty::PartySearchRequest request;
  request.mutable_player()->set_id(localPlayer->Id());
  request.mutable_player()->set_power(localPlayer->Property().Power());
  request.mutable_player()->set_job_level(localPlayer->Property().JobLevel());
  request.set_stage_id(stageId);
  request.set_guild_id(guildId);
  request.set_is_guild_member_only(isGuildMemberOnly);
  request.set_max_player_count(maxPlayerCount);
  return Client().SearchRooms(request);
}

Outcome PartySystem::CreateRoomAsync(const std::string& roomId, const CustomProperty& roomProperty, bool isForRaid) {
  if (!CanRequest("create room", {Need::NoMatching, Need::NoRoom})) return NotSent();
  localPlayer->Property().SetIsForRaid(isForRaid);
  const auto changes = localPlayer->Property().GetDeltaCustomProperty();
  return Request(connection->CreateRoomAsync(roomProperty, localPlayer->Id(), changes, roomId),
                 [this, changes](const auto& reply) { OnJoinRoom(reply.join_room(), changes); });
}

Outcome PartySystem::JoinRoomAsync(const std::string& roomId) {
  return JoinRoomAsyncCore(LumoParty::JoinType::Join, roomId);
}

Outcome PartySystem::IntrudeRoomAsync(const std::string& roomId) {
  return JoinRoomAsyncCore(LumoParty::JoinType::Intrude, roomId);
}

Outcome PartySystem::RescueRoomAsync(uint32_t raidId, const CustomProperty& roomProperty) {
  return JoinRoomAsyncCore(LumoParty::JoinType::Rescue, {}, &roomProperty, raidId);
}

Outcome PartySystem::JoinRoomAsyncCore(LumoParty::JoinType::Enum type, const std::string& roomId,
                                       const CustomProperty* roomProperty, uint32_t raidId) {
  const auto detail = matching.IsRunning() ? Format(" type:{0}.", engine::EnumName(type)) : "";
  if (!CanRequest("join room", {Need::NoMatching, Need::NoRoom}, detail)) return NotSent();
  localPlayer->Property().SetIsForRaid(type == LumoParty::JoinType::Intrude || type == LumoParty::JoinType::Rescue);
  LumoParty::JoinRoom join;
  join.set_type(type);
  join.set_room_id(roomId);
  join.set_raid_id(raidId);
  join.set_player_id(localPlayer->Id());
  *join.mutable_player_property() = localPlayer->Property().GetDeltaCustomProperty();
  if (roomProperty) *join.mutable_room_property() = *roomProperty;
  return Request(connection->JoinRoomAsync(join), [this, changes = join.player_property()](const auto& reply) {
    OnJoinRoom(reply.join_room(), changes);
  });
}

Outcome PartySystem::ApplyRoomAsync(const std::string& roomId) {
  if (!CanRequest("apply room", {Need::NoMatching, Need::NoRoom})) return NotSent();
  if (ExistsRoomRequest(roomId)) return NotSent(engine::LogInfo, "Already requested. roomId:" + roomId + ".");
  localPlayer->Property().SetIsForRaid(false);
  const auto changes = localPlayer->Property().GetDeltaCustomProperty();
  return Request(connection->ApplyRoomAsync(roomId, localPlayer->Id(), changes),
                 [this, roomId, changes](const auto& reply) {
                   if (reply.has_join_room()) return OnJoinRoom(reply.join_room(), changes);
                   requestRoomIds.insert(roomId);
                 });
}

Outcome PartySystem::CancelRoomAsync(const std::string& roomId) {
  if (!CanRequest("cancel room", {Need::NoRoom})) return NotSent();
  if (!ExistsRoomRequest(roomId)) return NotSent(engine::LogInfo, "Not requested. roomId:" + roomId + ".");
  return Request(connection->CancelRoomAsync(localPlayer->Id(), roomId),
                 [this, roomId](const auto&) { requestRoomIds.erase(roomId); });
}

// ---- in a room

Outcome PartySystem::LeaveRoomAsync() {
  if (!CanRequest("leave room", {Need::InRoom})) return NotSent();
  if (IsLeader() && !CanRequest("leave room", {Need::NoMatching})) return NotSent();
  return Request(connection->LeaveRoomAsync(), [this](const auto&) { EndRoom(RoomState::Left, events.leftRoom); });
}

Outcome PartySystem::TryLeaveAsync() { return Keep(Leave()); }

Outcome PartySystem::Leave() {
  if (currentRoom) {
    const auto disconnected = WaitForDisconnect();
    try {
      co_return co_await LeaveRoomAsync();
    } catch (const engine::Cancelled&) {
      // The stream has ended before the reply.
    }
    co_await disconnected;
  }
  isLeaving = isCutOff;
  co_return true;
}

Outcome PartySystem::UpdatePlayerPropertyAsync() {
  if (!CanRequest("update player property", {Need::InRoom})) return NotSent();
  return Keep(SendChanges(localPlayer->Property(), &realtime::ConnectStreamingHub::ChangePlayerPropertyAsync));
}

Outcome PartySystem::RaiseEventAsync(const LumoParty::RaiseEvent& event) {
  if (!CanRequest("raise event", {})) return NotSent();
  if (!currentRoom) return NotSent(engine::LogWarning, "Failed to raise event. Is not in room.");
  return Request(connection->RaiseEventAsync(event));
}

engine::Task<int32_t> PartySystem::InviteAsync(const std::vector<uint64_t>& playerIds) {
  if (!CanRequest("invite", {})) return engine::Finished(0);
  if (currentRoom) return AwaitInvited(connection->InviteAsync(playerIds));
  engine::LogWarning("Failed to invite. Is not in room.");
  return engine::Finished(0);
}

// ---- for the leader

Outcome PartySystem::AcceptRoomAsync(uint64_t playerId) {
  if (!CanRequest("accept room", {Need::NoMatching, Need::Leader})) return NotSent();
  if (currentRoom->IsMax()) return NotSent(engine::LogError, "Failed to accept room. Foom is already full.");
  if (IsInAutoMatchRoom()) return NotSent(engine::LogError, "Failed to accept room. Auto matching room.");
  return Request(connection->AcceptRoomAsync(playerId));
}

Outcome PartySystem::RejectRoomAsync(uint64_t playerId) {
  return CanRequest("reject room", {Need::Leader}) ? Request(connection->RejectRoomAsync(playerId)) : NotSent();
}

Outcome PartySystem::KickRoomAsync(uint64_t playerId) {
  if (!CanRequest("kick", {Need::Leader, Need::NoMatching})) return NotSent();
  if (!currentRoom->FindPlayer(playerId)) {
    return NotSent(engine::LogError, Format("Failed to kick. Target player not found. PlayerId:{0}.", playerId));
  }
  if (playerId == localPlayer->Id()) return NotSent(engine::LogError, "Can't kick myself.");
  return Request(connection->KickRoomAsync(playerId));
}

Outcome PartySystem::ChangeLeaderAsync(uint64_t playerId) {
  if (!CanRequest("change leader", {Need::Leader, Need::NoMatching})) return NotSent();
  const auto target = currentRoom->FindPlayer(playerId);
  if (!target || target->IsInactive()) {
    return NotSent(engine::LogError, Format("Failed to change leader. Target player {0}. PlayerId:{1}.",
                                            target ? "is inactive" : "not found", playerId));
  }
  if (playerId == localPlayer->Id()) return NotSent(engine::LogInfo, "Leader has not changed.");
  return Request(connection->ChangeLeaderAsync(playerId));
}

Outcome PartySystem::DisbandRoomAsync() {
  return CanRequest("disband", {Need::Leader, Need::NoMatching}) ? Request(connection->DisbandRoomAsync()) : NotSent();
}

Outcome PartySystem::UpdateRoomPropertyAsync() {
  if (!CanRequest("update room property", {Need::Leader})) return NotSent();
  return Keep(SendChanges(currentRoom->property, &realtime::ConnectStreamingHub::ChangeRoomPropertyAsync));
}

// ---- auto matching

Outcome PartySystem::AutoMatchingStartAsync(uint32_t stageId) {
  if (!CanRequest("auto maching start", {Need::LeaderOrAlone})) return NotSent();
  if (!matching.IsRunning() && IsInAutoMatchRoom()) {
    return NotSent(engine::LogError, "Failed to auto maching start. Can't start by auto matching room.");
  }
  if (matching.HasStage(stageId)) {
    return NotSent(engine::LogWarning, Format("StageId:{0} auto matching has already started.", stageId));
  }
  return Keep(StartMatching(stageId));
}

Outcome PartySystem::StartMatching(uint32_t stageId) {
  // Checked first, because an unknown stage must not start matching.
  const auto stage = MatchingStage(localPlayer->Id(), stageId);
  if (!matching.IsRunning()) {
    const uint32_t power = character::ParameterFactory::CreateByTotal({.useCache = true})->Power();
    const auto started = connection->AutoMatchingStartAsync(localPlayer->Id(), localPlayer->Property().Role(), power);
    if (!co_await AwaitReply(started, {})) co_return false;
    matching.SetRunning();
  }
  const auto preparing = matching.Prepare(stageId);
  if (co_await AwaitReply(connection->AutoMatchingStartStageAsync(stage), {})) co_return true;
  // Matching without a stage would block all other requests, both here and at the service, which starts matching only
  // once.
  if (matching.IsExists()) co_return false;
  matching.Clear();
  co_await AwaitReply(connection->AutoMatchingCancelAllAsync(localPlayer->Id()), {});
  co_return false;
}

Outcome PartySystem::AutoMatchingCancelAsync(uint32_t stageId) {
  if (!CanRequest("auto maching cancel", {Need::LeaderOrAlone})) return NotSent();
  if (!matching.IsRunning()) return NotSent(engine::LogError, "Auto maching is not running.");
  if (!matching.HasStage(stageId)) {
    return NotSent(engine::LogWarning, Format("StageId:{0} auto matching is not started.", stageId));
  }
  return Request(connection->AutoMatchingCancelStageAsync(localPlayer->Id(), stageId));
}

Outcome PartySystem::AutoMatchingCancelAllAsync() {
  if (!CanRequest("auto maching cancel", {Need::LeaderOrAlone})) return NotSent();
  if (!matching.IsRunning()) return NotSent(engine::LogError, "Auto maching is not running.");
  if (!matching.IsExists()) return NotSent(engine::LogWarning, "Auto matching does not exists.");
  // The service announces the end only after its reply.
  return Request(connection->AutoMatchingCancelAllAsync(localPlayer->Id()), [this](const auto&) { matching.Clear(); });
}

Outcome PartySystem::AutoMatchingEndAsync() {
  return matching.IsRunning() ? AutoMatchingCancelAllAsync() : engine::Finished(true);
}

Outcome PartySystem::AutoMatchingRoomBreakAsync() {
  if (!CanRequest("auto maching room break", {})) return NotSent();
  if (IsInAutoMatchRoom()) return Request(connection->AutoMatchingRoomBreakAsync());
  return NotSent(engine::LogWarning, Format("Failed to auto maching room break. {0}",
                                            currentRoom ? "Is not auto maching room." : "Is not in room."));
}

}  // namespace social::party
