#include "features/social/lobby/rules/lobby_members.h"

#include <algorithm>

#include "features/social/party/rules/party_room.h"

namespace social {
namespace {

bool CanPlay(const party::PartyPlayer& player, uint32_t stageId) {
  return player.Property().StageId() == stageId && player.Property().IsPlayable();
}

}  // namespace

bool IsAllInLobby(const party::PartyRoom& room) {
  return std::ranges::all_of(
      room.Players(), [](const auto& player) { return !player->IsInactive() && player->Property().IsInLobby(); });
}

bool IsAllPlayable(const party::PartyRoom& room) {
  const uint32_t stageId = room.Property().StageId();
  return stageId != 0 && IsAllInLobby(room) &&
         std::ranges::all_of(room.Players(), [stageId](const auto& player) { return CanPlay(*player, stageId); });
}

std::string NamesOfUnable(const party::PartyRoom& room) {
  std::string names;
  for (const auto& player : room.Players()) {
    if (CanPlay(*player, room.Property().StageId())) continue;
    names += (names.empty() ? "" : ", ") + player->Property().Nickname();
  }
  return names;
}

}  // namespace social
