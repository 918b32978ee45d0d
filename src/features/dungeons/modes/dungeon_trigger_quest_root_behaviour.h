// "dungeon_trigger_quest": requests, with a tab for each area.

#pragma once

#include "features/dungeons/menu/area_detail/dungeon_stage_button_view.h"
#include "features/dungeons/modes/mode_screen.h"
#include "ui/tabs/tab_button_group.h"

namespace dungeons {

// The button of a request, which also shows the items that it takes.
class DungeonTriggerQuestStageButtonView : public DungeonStageButtonView {
 public:
  void SetDungeonStage(StagePtr value) override;

 private:
  engine::Ref<DungeonBattleStartCostView> battleStartCost{this, "battleStartCost"};
};

class DungeonTriggerQuestRootBehaviour : public ModeScreen {
 public:
  DungeonTriggerQuestRootBehaviour()
      : ModeScreen({.type = DungeonType::TriggerQuest,
                    .tutorial = proto::FunctionalTutorialID::RequestForm,
                    .spendsItems = true,
                    .repeats = Repeats::SetUpFirst}) {}

 private:
  void OpenAreas() override { OpenTabs(*areaTabs); }
  void ShowStage(const StagePtr& stage) override { stageNameText->SetText(stage->Name()); }

  engine::Ref<ui::TabButtonGroup> areaTabs{this, "areaTabs"};
  engine::Ref<engine::Text> stageNameText{this, "stageNameText"};
};

}  // namespace dungeons
