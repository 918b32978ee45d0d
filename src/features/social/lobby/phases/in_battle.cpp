#include "features/social/lobby/phases/in_battle.h"

#include "features/social/lobby/phases/lobby.h"
#include "features/social/party/rules/party_instance.h"

namespace social {

InBattle::InBattle(Lobby& lobby, uint32_t raidId) {
  lobby.leave.Subscriptions().Clear();
  lobby.raids.Subscriptions().Clear();
  if (!lobby.party.IsInRoom()) return;
  const auto room = lobby.party.CurrentRoom();
  // The next number gives the party's next battle another realtime room.
  const uint32_t next = lobby.Own().BattleSequence() + 1;
  if (room->Property().Sequence() != next) room->SetSequence(next);
  if (!lobby.party.IsLeader()) return;
  room->SetRaidId(raidId);
  room->SetState(party::RoomProperty::StateBattle);
  lobby.party.UpdateRoomPropertyAsync().Forget();
}

}  // namespace social
