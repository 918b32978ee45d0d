/*
 * Combines a stage's clear state, its start check and the skip items that its master row names
 * into one answer.
 */
#include "features/dungeons/stages/rules/start/dungeon_skip_check.h"

#include "engine/text/format.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

DungeonSkipCheck::DungeonSkipCheck(DungeonStageCleared stageCleared, StartCheckPtr startCheck)
    : stageCleared(std::move(stageCleared)), startCheck(std::move(startCheck)) {
  // StageId() reads the startCheck member, already filled by the initializer list; the parameter
  // of that name has been moved from.
  if (const auto skip = master::StageSkipMaster::FindByStageId(StageId()))
    skipItem = {skip->item_id(), skip->item_num()};
}

bool DungeonSkipCheck::CanSkip() const {
  return SkipIsEnabled() && IsClear() && skipItem.HasQuantity() && startCheck->IsFreePossible();
}

std::string DungeonSkipCheck::ConditionText() const {
  return engine::Format("{0}/{1}", skipItem.Quantity(), skipItem.RequiredQuantity());
}

}  // namespace dungeons
