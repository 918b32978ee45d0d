// Buying a try and skipping a battle: the question, then the request. The new counts arrive with the stored data.

#pragma once

#include <optional>

#include "engine/task/task.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_check.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_result.h"

namespace dungeons {

struct DungeonChargeChallengeRights {
  // Has a result only if the player chose to buy and skip at once.
  static engine::Task<std::optional<DungeonSkipResult>> StartSequence(ChallengeRightsPtr rights);
  // Pays by watching an advertisement.
  static engine::Task<> StartAdSequence(ChallengeRightsPtr rights);
};

struct DungeonSkip {
  // None if the stage can't be skipped or the player declines.
  static engine::Task<std::optional<DungeonSkipResult>> StartSequence(SkipCheckPtr check);
  // The rewards and the experience gained, until the player closes them.
  static engine::Task<> ShowResult(const DungeonSkipResult& result);
};

}  // namespace dungeons
