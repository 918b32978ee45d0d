// The realtime room of a party. Its members gather in it, and the leader starts the battle.

#pragma once

#include "features/battle/entry/room/battle_room.h"

namespace battle {

class MultiBattleEntry {
 public:
  MultiBattleEntry(IBattleReady& ready, uint8_t maxPlayers) : ready(ready), maxPlayers(maxPlayers) {}

  // Returns whether the player is in the room and ready.
  engine::Task<bool> JoinOrCreate(std::string roomId);
  engine::Task<bool> RejoinAnother(std::string roomId);
  engine::Task<bool> Leave();

  // Returns whether the request was sent. Throws InvalidOperation unless all players are ready in a room without a
  // battle.
  bool Enter(const EntryData& data) const;
  void EntryError() const;  // opens the room for the next attempt

  static realtime::Table CreateParameter(const EntryData& data);

 private:
  IBattleReady& ready;
  uint8_t maxPlayers;
};

}  // namespace battle
