// One stage: the recommended power against the player's, its monsters and its rewards. A layout may leave out any part.

#pragma once

#include "engine/ui/text.h"
#include "features/dungeons/stages/detail/dungeon_appearance_monster_view.h"
#include "features/dungeons/stages/detail/dungeon_bonus_list_scroll_view.h"
#include "features/dungeons/stages/detail/dungeon_difficulty_icon_view.h"

namespace dungeons {

// Writes a stage's recommended power, in red while the player is weaker.
void ShowRecommendedPower(engine::Text& text, const DungeonStage& stage);

class DungeonStageDetailView : public engine::Component {
 public:
  void SetDungeonStage(const StagePtr& value);  // null leaves what is shown
  void SetRecommendsPower(bool recommends) {
    if (recommendedPower) recommendedPower->SetActive(recommends);
  }

 private:
  void Created() override;
  void ShowPower() const;

  engine::Ref<engine::SceneObject> recommendedPower{this, "recommendedPower", engine::Optional};
  engine::Ref<engine::Text> currentBattlePowerText{this, "currentBattlePowerText", engine::Optional};
  engine::Ref<engine::Text> recommendedBattlerPowerText{this, "recommendedBattlerPowerText", engine::Optional};
  engine::Ref<engine::Text> recommendedPlayersText{this, "recommendedPlayersText", engine::Optional};
  engine::Ref<DungeonDifficultyIconView> difficultyIconView{this, "difficultyIconView", engine::Optional};
  engine::Ref<DungeonBonusListScrollView> bonusListScrollView{this, "bonusListScrollView", engine::Optional};
  engine::Ref<DungeonAppearanceMonsterView> monsterView{this, "monsterView", engine::Optional};
  StagePtr stage;
};

}  // namespace dungeons
