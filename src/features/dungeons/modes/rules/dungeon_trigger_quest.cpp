#include "features/dungeons/modes/rules/dungeon_trigger_quest.h"

#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "pmaster/item.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

AreaPtr MakeTriggerQuestArea(const pmaster::Area& row, std::vector<StagePtr> stages, const AreaAccess& access) {
  std::ranges::sort(stages, {}, [](const StagePtr& stage) {
    const auto& rights = *stage->BattleStartCheck()->ChallengeRights();
    const auto item = rights.GetStartCost()->Item();
    const int64_t eventId = item ? item->row.event_id() : 0;
    return std::tuple(rights.CurrentCount() <= 0, -eventId, stage->StageMaster().power(), stage->Id());
  });
  return std::make_shared<DungeonArea>(row, std::move(stages), access);
}

}  // namespace dungeons
