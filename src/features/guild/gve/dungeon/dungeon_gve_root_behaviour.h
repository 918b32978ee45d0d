// The scene "dungeon_gve": the dungeon in which members earn their guild's points for the contest.

#pragma once

#include "features/dungeons/modes/mode_screen.h"
#include "features/social/party_menu/party_controller.h"

namespace guild {

class DungeonGvERootBehaviour : public dungeons::ModeScreen {
 public:
  DungeonGvERootBehaviour()
      : ModeScreen({.type = dungeons::DungeonType::GvE, .spendsItems = true, .repeats = Repeats::SetUpFirst}) {}

 private:
  void Created() override;
  void OpenAreas() override;
  void ShowArea(const dungeons::AreaPtr& area) override;
  void ShowStage(const dungeons::StagePtr& stage) override;

  engine::Ref<ui::TabButtonGroup> upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::AssetBundleImage> selectedStageImage{this, "selectedStageImage"};
  engine::Ref<engine::Text> stageNameText{this, "stageNameText"};
  engine::Ref<engine::Button> buttonToSearchParty{this, "buttonToSearchParty"}, topButton{this, "topButton"};

  social::PartyController partySearch;
};

}  // namespace guild
