#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"

#include "app/text/number_text.h"
#include "engine/ui/theme.h"

namespace dungeons {

void ShowRecommendedPower(engine::Text& text, const DungeonStage& stage) {
  const uint32_t power = stage.RecommendedBattlePower();
  text.SetText(app::ToCommaString(power));
  text.SetColor(engine::ThemeColor(DungeonStage::CurrentBattlePower() < power ? "bad" : "attributeWater"));
}

void DungeonStageDetailView::SetDungeonStage(const StagePtr& stage) {
  if (bonusListScrollView) bonusListScrollView->SetDungeonStage(stage);
  if (!stage) return;
  if (currentBattlePowerText) currentBattlePowerText->SetText(app::ToCommaString(DungeonStage::CurrentBattlePower()));
  if (recommendedBattlerPowerText) ShowRecommendedPower(*recommendedBattlerPowerText, *stage);
  if (difficultyIconView) difficultyIconView->SetDifficultType(stage->DifficultType());
  if (monsterView) monsterView->SetDungeonStage(stage);
}

}  // namespace dungeons
