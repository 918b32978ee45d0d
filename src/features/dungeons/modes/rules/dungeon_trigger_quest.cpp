/*
 * Builds the stages and the area of the requests; the area's order is fixed when it is built.
 */
#include "features/dungeons/modes/rules/dungeon_trigger_quest.h"

#include "app/stored_data/stored_context.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "master/queries/owned.h"
#include "pmaster/item.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

StagePtr MakeTriggerQuestStage(const pmaster::Stage& row, DungeonStage::Parts parts) {
  parts.wasWon = [id = row.id()] { return master::IsStageCleared(app::StoredContext::Instance(), id); };
  return std::make_shared<DungeonStage>(row, std::move(parts));
}

AreaPtr MakeTriggerQuestArea(const pmaster::Area& row, std::vector<StagePtr> stages, const AreaAccess& access) {
  // False sorts before true, so requests with tries left lead, and the negated id puts event 7
  // (-7) before event 3 (-3) and no event (0). The stage id settles ties, since this sort isn't
  // stable. Each stage must have a start cost.
  std::ranges::sort(stages, {}, [](const StagePtr& stage) {
    const auto& rights = *stage->BattleStartCheck()->ChallengeRights();
    const auto item = rights.GetStartCost()->Item();
    const int64_t eventId = item ? item->row.event_id() : 0;
    return std::tuple(rights.CurrentCount() <= 0, -eventId, stage->StageMaster().power(), stage->Id());
  });
  return std::make_shared<DungeonArea>(row, std::move(stages), access);
}

}  // namespace dungeons
