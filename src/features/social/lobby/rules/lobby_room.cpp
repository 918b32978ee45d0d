#include "features/social/lobby/rules/lobby_room.h"

#include <algorithm>

#include "features/social/lobby/rules/lobby_members.h"
#include "features/social/party/rules/party_instance.h"

namespace social {
namespace {

LobbyMember MemberOf(const party::PartyPlayer& player, uint64_t leaderId, uint32_t stageId) {
  const auto& property = player.Property();
  return {.id = player.Id(),
          .isLeader = player.Id() == leaderId,
          .isOnline = !player.IsInactive(),
          .isInLobby = property.IsInLobby(),
          .isReady = property.IsReady(),
          .isPlayable = stageId == 0 || property.IsPlayable()};
}

}  // namespace

LobbyRoom LobbyRoom::Of(const party::PartyInstance& party) {
  const auto room = party.CurrentRoom();
  if (!room) return {.members = {MemberOf(*party.LocalPlayer(), 0, 0)}};
  const auto& property = room->Property();
  LobbyRoom seen{.isInRoom = true,
                 .isLeader = party.IsLeader(),
                 .isReady = party.LocalPlayer()->Property().IsReady(),
                 .isMatched = property.IsAutoMatchCompleted(),
                 .isSeeking = party.Matching().IsExists(),
                 .isAllInLobby = IsAllInLobby(*room),
                 .stageId = property.StageId(),
                 .repeats = property.AutoBattleCount(),
                 .state = property.State(),
                 .battleId = room->BattleId()};
  for (const auto& player : room->Players())
    seen.members.push_back(MemberOf(*player, room->LeaderPlayerId(), seen.stageId));
  return seen;
}

const LobbyMember* LobbyRoom::Leader() const {
  const auto found = std::ranges::find_if(members, &LobbyMember::isLeader);
  return found == members.end() ? nullptr : &*found;
}

bool LobbyRoom::HoldsPlayer() const {
  if (isMatched) return true;
  const auto* const leader = Leader();
  return state != party::RoomProperty::StateNone && leader && leader->isOnline && leader->isInLobby;
}

}  // namespace social
