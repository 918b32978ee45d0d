/*
 * Adds the cost of starting to a stage button, once the base has taken over the stage.
 */
#include "features/dungeons/modes/dungeon_trigger_quest_root_behaviour.h"

namespace dungeons {

void DungeonTriggerQuestStageButtonView::SetDungeonStage(StagePtr value) {
  DungeonStageButtonView::SetDungeonStage(value);
  battleStartCost->SetBattleStartCost(*value->BattleStartCheck()->ChallengeRights()->GetStartCost());
}

}  // namespace dungeons
