// Whether a cleared stage's rewards can be had without a battle, for a try and some skip items.

#pragma once

#include "features/dungeons/stages/rules/dungeon_stage_cleared.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"

namespace dungeons {

class DungeonSkipCheck {
 public:
  DungeonSkipCheck(DungeonStageCleared stageCleared, StartCheckPtr startCheck);

  uint32_t StageId() const { return startCheck->ChallengeRights()->StageId(); }
  const DungeonBattleStartCost& SkipItem() const { return skipItem; }  // free for a stage that is never skipped
  bool SkipIsEnabled() const { return startCheck->ChallengeRights()->SkipIsEnabled(); }
  bool IsClear() const { return stageCleared(); }
  bool CanSkip() const;
  std::string ConditionText() const;  // "3/5": held and needed

 private:
  DungeonStageCleared stageCleared;
  StartCheckPtr startCheck;
  DungeonBattleStartCost skipItem;
};

using SkipCheckPtr = std::shared_ptr<const DungeonSkipCheck>;

}  // namespace dungeons
