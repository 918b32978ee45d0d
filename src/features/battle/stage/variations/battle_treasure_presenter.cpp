/*
 * Keeps the normal and critical coin totals and passes them to the view with the boss's life for
 * the rank. Hits add to the totals, and a status message overwrites them.
 */
#include "features/battle/stage/variations/battle_treasure_presenter.h"

#include "features/battle/stage/variations/battle_treasure_ui_view.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "master/master_util.h"

namespace battle {

// The order of the keys matters: the view uses a threshold's place in this list as the index of
// the rank label.
std::vector<float> BattleTreasurePresenter::ClearRanks() {
  std::vector<float> ranks;
  for (const char* const key : {"treasure_clear_rank_B", "treasure_clear_rank_A", "treasure_clear_rank_S",
                                "treasure_clear_rank_SS", "treasure_clear_rank_SSS"})
    ranks.push_back(master::MasterUtil::GetConstantValue<float>(key));
  return ranks;
}

BattleTreasurePresenter::BattleTreasurePresenter(BattleTreasureUIView& view, std::vector<float> rankList,
                                                 BattleFieldData& field)
    : view(&view), field(field) {
  view.Setup(std::move(rankList));
}

void BattleTreasurePresenter::SetTreasureValue(bool isCritical, bool isBoss, int32_t value, float rate) {
  (isCritical ? critical : dodo) += value;
  view->SetTotals(dodo, critical);
  // Hits on other enemies add coins but leave the rank alone.
  if (isBoss) view->UpdateRank(rate);
}

void BattleTreasurePresenter::SetTreasureBattleStatus(const realtime::messages::TreasureBattleStatus& status) {
  // Widening the first operand makes the addition run in 64 bits.
  dodo = int64_t{status.bossDodo} + status.enemyDodo;
  critical = status.criticalDodo;
  view->SetTotals(dodo, critical);
  // The rank is refreshed from the boss's life in the local field data.
  for (const DeckPtr& deck : field.EnemyTeam().Decks()) {
    for (const CharacterPtr& character : deck->characters) {
      if (character->IsBoss()) view->UpdateRank(character->hp.DisplayRatio());
    }
  }
}

}  // namespace battle
