// Entries for one player. Each function opens a room, sends the request and returns whether it was sent; the answer
// comes through BattleEntryEvent. Throws before any change if the data is invalid or the client is in a room.

#pragma once

#include "features/battle/entry/room/battle_room.h"

namespace battle {

struct SingleBattleEntry {
  enum class Kind { Default, Background, Raid };

  static engine::Task<bool> Enter(EntryData data, Kind kind = Kind::Default);
  static realtime::Table CreateParameter(const EntryData& data, Kind kind);
};

// The battle of the introduction, before the player has an account.
struct DemoBattleEntry {
  enum class Result { Sent, Failed, ServiceFull };

  static engine::Task<Result> Enter(EntryData data);
};

// Joins a running battle on the stage that accepts players.
struct RandomIntrudeBattleEntry {
  static engine::Task<bool> Enter(EntryData data);
};

}  // namespace battle
