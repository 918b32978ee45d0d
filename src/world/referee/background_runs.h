// Runs of battles in the background. The world fights one a minute, whether the player's client runs or not, and pays
// for it at once. Battles that were due while the world was closed are fought at its next start.

#pragma once

#include <string>

#include "proto/battle_result.pb.h"
#include "world/request.h"

namespace world {

class Battles;

struct BackgroundOrder {
  std::string room;
  uint32_t stageId = 0;
  uint32_t count = 0;
  bool endsWhenLost = false;
};
void BeginBackgroundRun(Request& request, const BackgroundOrder& order);
void AbortBackgroundRun(Request& request);  // the player's client ends it with the next login
proto::BackgroundStatus StatusOfBackgroundRun(Request& request);

// Fights the battles that are due, each counted for its own day. Many are spread over several calls, so that other
// players' requests aren't held up; the run's own player is answered once none is due.
void FightBackgroundRuns(Battles& battles, Database& database);
bool IsBattleDue(Database& database, uint64_t playerId, int64_t unixNow);

}  // namespace world
