// Runs of battles that nobody watches. The world fights them one after another as time passes, whether the player's
// client runs or not, and pays each at once. The title tells how far they are.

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

// Fights the next battle of each run whose time has come.
void StepBackgroundRuns(Battles& battles, Database& database);

}  // namespace world
