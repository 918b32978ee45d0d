// A party's realtime room: its members gather there, and the leader enters the battle from inside.

#pragma once

#include "features/battle/entry/room/battle_room.h"

namespace battle {

class MultiBattleEntry {
 public:
  MultiBattleEntry(IBattleReady& ready, uint8_t maxPlayers) : ready(ready), maxPlayers(maxPlayers) {}

  // Whether the player is in that room, and ready.
  engine::Task<bool> JoinOrCreate(std::string roomId);
  engine::Task<bool> RejoinAnother(std::string roomId);
  engine::Task<bool> Leave();

  // Whether the request went out. An InvalidOperation unless all are ready in a room without a battle.
  bool Enter(const EntryData& data) const;
  void EntryError() const;  // the room is a lobby again

  static realtime::Table CreateParameter(const EntryData& data);

 private:
  IBattleReady& ready;
  uint8_t maxPlayers;
};

}  // namespace battle
