// Handles the messages for PartySystem that don't answer a request. If a handler fails, only that message is lost.

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/social/party/rules/party_log.h"
#include "features/social/party/rules/party_system.h"

namespace social::party {

using Notice = LumoParty::PartyResponse;

void PartySystem::Receive(const Notice& notice) {
  PartyLog::Debug(engine::Format("Response received: {0}", static_cast<int>(notice.response_case())));
  switch (notice.response_case()) {
    case Notice::kDisbandRoom:
      return EndRoom(RoomState::Disband, events.disbandRoom);
    case Notice::kKickPlayer:
      return EndRoom(RoomState::Kicked, events.playerKicked);
    case Notice::kKill:
      events.kill.OnNext({});
      return Dispose();
    case Notice::kRaiseEvent:
      return events.raiseEvent.OnNext({notice.sender_player_id(), notice.raise_event()});

    case Notice::kAcceptRoomRequest:
      return Run(OnRoomRequestAccepted(notice.accept_room_request()));
    case Notice::kRejectRoomRequest:
      if (requestRoomIds.erase(notice.reject_room_request()) > 0)
        return events.roomRequestRejected.OnNext(notice.reject_room_request());
      return PartyLog::Warning("A room rejects a request that was withdrawn. RoomId:" + notice.reject_room_request());

    case Notice::kAutoMatchingStartStage: {
      const auto& info = notice.auto_matching_start_stage();
      if (matching.Start(info.stage_id(), info.start_at())) events.autoMatchingStarted.OnNext(info);
      return;
    }
    case Notice::kAutoMatchingCancelStage:
      if (matching.Cancel(notice.auto_matching_cancel_stage()))
        events.autoMatchingCanceled.OnNext(notice.auto_matching_cancel_stage());
      return;
    case Notice::kAutoMatchingCancelAll:
      matching.Clear();
      return events.autoMatchingAllCanceled.OnNext({});
    case Notice::kAutoMatchingSuccess:
      return Run(OnAutoMatchingSucceeded(notice.auto_matching_success()));

    case Notice::kChangeLeader:
    case Notice::kChangeRoomProperty:
    case Notice::kApplyRoomRequest:
    case Notice::kJoinPlayer:
    case Notice::kLeavePlayer:
    case Notice::kChangePlayerProperty:
      // Keeps the room alive if an observer leaves it.
      if (const PartyRoomPtr room = currentRoom) return ReceiveForRoom(*room, notice);
      return engine::LogError(engine::Format("Is not in room {0}", engine::EnumName(roomState)));
    default:
      return;
  }
}

void PartySystem::ReceiveForRoom(PartyRoom& room, const Notice& notice) {
  if (notice.has_change_leader()) return OnRoomLeaderChanged(room, notice.change_leader());
  if (notice.has_change_room_property()) return OnRoomPropertyChanged(room, notice.change_room_property());
  if (notice.has_join_player()) return OnPlayerJoined(room, notice.join_player());
  if (notice.has_leave_player()) return OnPlayerLeft(room, notice.leave_player());
  if (notice.has_change_player_property()) {
    return OnPlayerPropertyChanged(room, notice.sender_player_id(), notice.change_player_property());
  }
  if (!room.LocalPlayerIsLeader()) return engine::LogError("Is not a leader.");
  events.roomRequestApplied.OnNext(
      std::make_shared<PartyPlayer>(notice.sender_player_id(), notice.apply_room_request()));
}

void PartySystem::OnRoomLeaderChanged(PartyRoom& room, uint64_t playerId) {
  matching.Clear();
  if (playerId == 0) throw engine::ArgumentError("Invalid leader player id.", "leaderPlayerId");
  const bool wasLeader = room.LocalPlayerIsLeader();
  if (std::exchange(room.leaderPlayerId, playerId) == playerId)
    return engine::LogWarning("Received unchanged leader id.");
  if (wasLeader) room.property.DropChanges();  // the service refuses changes that it hasn't announced yet
  if (const auto leader = room.FindPlayer(playerId)) return events.roomLeaderChanged.OnNext(leader);
  engine::LogError(engine::Format("Leader player not found. playerId:{0}.", playerId));
}

void PartySystem::OnRoomPropertyChanged(PartyRoom& room, const CustomProperty& changes) {
  if (changes.map().empty()) return engine::LogWarning("Received unchanged room properties");
  const uint32_t stageBefore = room.property.StageId();
  room.property.Update(changes);
  events.roomPropertyChangedDelta.OnNext(changes);
  events.roomPropertyChanged.OnNext(room.property);
  if (room.property.StageId() != stageBefore) events.selectedStageChanged.OnNext(room.property.StageId());
}

void PartySystem::OnPlayerJoined(PartyRoom& room, const LumoParty::Player& player) {
  if (const auto member = room.FindPlayer(player.id())) {
    member->UpdateProperties(player);
    events.playerPropertyChanged.OnNext(member);
    return events.playerOnline.OnNext(member);
  }
  const PartyPlayerPtr newcomer = std::make_shared<PartyPlayer>(player);
  room.players.push_back(newcomer);
  events.playerJoined.OnNext(newcomer);
}

void PartySystem::OnPlayerLeft(PartyRoom& room, const LumoParty::Player& player) {
  const auto member = room.FindPlayer(player.id());
  if (!member) throw engine::InvalidOperation(engine::Format("Player not found. id:{0}", player.id()));
  member->UpdateProperties(player);
  if (member->IsInactive()) {
    events.playerPropertyChanged.OnNext(member);
    return events.playerOffline.OnNext(member);
  }
  std::erase_if(room.players, [&](const auto& other) { return other->Id() == member->Id(); });
  events.playerLeft.OnNext(member);
}

void PartySystem::OnPlayerPropertyChanged(PartyRoom& room, uint64_t playerId, const CustomProperty& changes) {
  if (playerId == 0) throw engine::ArgumentError("Player id is zero.", "playerId");
  if (changes.map().empty()) return engine::LogWarning("Received unchanged player properties");
  const auto member = room.FindPlayer(playerId);
  if (!member) throw engine::ArgumentError(engine::Format("Player not found. id:{0}.", playerId), "playerId");
  const bool wasReady = member->Property().IsReady();
  member->Property().Update(changes);
  events.playerPropertyChangedDelta.OnNext(changes);
  events.playerPropertyChanged.OnNext(member);
  if (member->Property().IsReady() != wasReady) events.playerReadyChanged.OnNext(member);
}

engine::Task<> PartySystem::OnRoomRequestAccepted(std::string roomId) {
  if (requestRoomIds.erase(roomId) == 0)
    co_return PartyLog::Warning("A room accepts a request that was withdrawn. RoomId:" + roomId);
  // Another player may have taken the last place, or matching may have found a party.
  const bool isFree = co_await AutoMatchingEndAsync();
  const bool isIn = isFree && co_await JoinRoomAsyncCore(LumoParty::JoinType::Accept, roomId);
  (isIn ? events.roomRequestAccepted : events.roomRequestRejected).OnNext(roomId);
}

engine::Task<> PartySystem::OnAutoMatchingSucceeded(LumoParty::AutoMatchingSuccess success) {
  if (!matching.Success(success.stage_id())) {
    engine::LogError(engine::Format("Failed to success auto matching. roomId:{0} stageId:{1} timeout:{2}",
                                    success.room_id(), success.stage_id(), success.timeout()));
  }
  if (!currentRoom) {
    if (!co_await JoinRoomAsyncCore(LumoParty::JoinType::Auto, success.room_id())) co_return;
  } else if (currentRoom->Id() != success.room_id()) {
    engine::LogError("Auto maching room id does not match. roomId:" + currentRoom->Id() + " != " + success.room_id());
    co_return;
  }
  events.autoMatchingSucceeded.OnNext(success);
}

}  // namespace social::party
