/*
 * Shows each request's cost on its button and gives each area of the dungeon a tab.
 */
#include "features/dungeons/modes/trigger_quest/dungeon_trigger_quest_root_behaviour.h"

namespace dungeons {

void DungeonTriggerQuestStageButtonView::SetDungeonStage(StagePtr value) {
  DungeonStageButtonView::SetDungeonStage(value);
  battleStartCost->SetBattleStartCost(*value->BattleStartCheck()->ChallengeRights()->GetStartCost());
}

void DungeonTriggerQuestRootBehaviour::OpenAreas() {
  std::vector<ui::TabNodePtr> tabs;
  size_t shown = 0;
  for (const auto& area : dungeon.areas) {
    if (area->Id() == arg->viewAreaId) shown = tabs.size();
    tabs.push_back(std::make_shared<ui::TabButtonGroupNode>(area->Name()));
    subscriptions << tabs.back()->onSelect.Subscribe([this, area](auto) { SelectArea(area); });
  }
  areaTabs->Setup(tabs);
  // The handlers are subscribed by now, so this selection can already show an area. If no area has
  // the argument's id, shown is still 0 and the first tab opens.
  areaTabs->SelectNode(engine::At(tabs, shown));
}

}  // namespace dungeons
