// Entries of one player: each gets a room and sends its request. They tell whether it went out; the answer comes
// through BattleEntryEvent. Unfit data and being in a room already are errors, raised before anything is changed.

#pragma once

#include "features/battle/entry/room/battle_room.h"

namespace battle {

struct SingleBattleEntry {
  enum class Kind { Default, Background, Raid };

  static engine::Task<bool> Enter(EntryData data, Kind kind = Kind::Default);
  static realtime::Table CreateParameter(const EntryData& data, Kind kind);
};

// Before the player exists, so without a login.
struct DemoBattleEntry {
  enum class Result { Sent, Failed, ServiceFull };

  static engine::Task<Result> Enter(EntryData data);
};

// Joins a running battle of the stage whose room is open.
struct RandomIntrudeBattleEntry {
  static engine::Task<bool> Enter(EntryData data);
};

}  // namespace battle
