#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "master/queries/stages.h"

namespace dungeons {

void ShowRecommendedPower(engine::Text& text, const DungeonStage& stage) {
  const uint32_t power = stage.RecommendedBattlePower();
  text.SetText(app::ToCommaString(power));
  text.SetColor(engine::ThemeColor(DungeonStage::CurrentBattlePower() < power ? "bad" : "attributeWater"));
}

// Follows the player's power, which a skipped battle may raise.
void DungeonStageDetailView::Created() {
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Subscribe([this](auto) { ShowPower(); });
}

void DungeonStageDetailView::ShowPower() const {
  if (!stage) return;
  if (currentBattlePowerText) currentBattlePowerText->SetText(app::ToCommaString(DungeonStage::CurrentBattlePower()));
  if (recommendedBattlerPowerText) ShowRecommendedPower(*recommendedBattlerPowerText, *stage);
}

void DungeonStageDetailView::SetDungeonStage(const StagePtr& value) {
  if (bonusListScrollView) bonusListScrollView->SetDungeonStage(value);
  if (!value) return;
  stage = value;
  ShowPower();
  if (recommendedPlayersText) {
    const uint32_t players = master::RecommendedPlayers(stage->StageMaster());
    recommendedPlayersText->Object().SetActive(players > 1);
    recommendedPlayersText->SetText(app::Term("Dungeon/RecommendedPlayers", players));
  }
  if (difficultyIconView) difficultyIconView->SetDifficultType(stage->DifficultType());
  if (monsterView) monsterView->SetDungeonStage(stage);
}

}  // namespace dungeons
