// For an anima whose tokens are found in two places: its stage, or a quest that costs an item to start.

#pragma once

#include "features/character/animas/rules/anima.h"
#include "features/dungeons/stages/start/dungeon_battle_start_cost_view.h"
#include "ui/dialogs/open_closable.h"

namespace character {

class TransitionTargetSelectDialogView : public ui::ClosableDialogView<std::optional<uint32_t>> {
 public:
  // `onSelected` gets the id of the stage.
  static rx::Disposable Open(const Anima& anima, std::function<void(uint32_t)> onSelected);
  void Setup(uint32_t storyStage, uint32_t triggerQuestStage);

 private:
  engine::Ref<engine::Button> storyQuestButton{this, "storyQuestButton"},
      triggerQuestButton{this, "triggerQuestButton"};
  engine::Ref<dungeons::DungeonBattleStartCostView> dungeonBattleStartCostView{this, "dungeonBattleStartCostView"};
};

}  // namespace character
