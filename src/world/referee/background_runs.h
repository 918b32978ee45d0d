// Runs of battles that nobody watches. The world fights one every 20 seconds, whether the player's client runs or not,
// and pays each at once. The title tells how far they are. What was due while the world was closed is made up for.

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

// Fights the battles whose time has come. Each counts for the day on which it was due. After a night that takes several
// steps, so that the others can play; the player themself is answered when no battle is due any more.
void FightBackgroundRuns(Battles& battles, Database& database);
bool IsBattleDue(Database& database, uint64_t playerId, int64_t unixNow);

}  // namespace world
