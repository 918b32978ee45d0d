// Buying a try and skipping a battle: the question, then the request. The new counts arrive with the stored data.

#pragma once

#include <optional>

#include "engine/task/task.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_check.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_result.h"

namespace dungeons {

struct DungeonChargeChallengeRights {
  // Returns a result only if the player has also skipped the battle with the bought try.
  static engine::Task<std::optional<DungeonSkipResult>> StartSequence(ChallengeRightsPtr rights);
  // Pays by watching an advertisement.
  static engine::Task<> StartAdSequence(ChallengeRightsPtr rights);
};

struct DungeonSkip {
  // Returns none if the stage can't be skipped or the player declines.
  static engine::Task<std::optional<DungeonSkipResult>> StartSequence(SkipCheckPtr check);
  // Shows the rewards and the experience until the player closes them.
  static engine::Task<> ShowResult(const DungeonSkipResult& result);
};

}  // namespace dungeons
