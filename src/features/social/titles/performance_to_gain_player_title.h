// Shows a new title and the bonus that it adds.

#pragma once

#include "features/character/stats/efficiency_views.h"
#include "features/social/titles/player_title_views.h"
#include "features/social/titles/rules/player_titles.h"
#include "ui/dialogs/open_closable.h"
#include "ui/messages/fighting_power_dialog_view.h"

namespace social {

class PerformanceToGainPlayerTitle : public ui::InformationDialogView {
 public:
  // Done when the player has closed it.
  static engine::Task<> Play(PlayerTitlePossessionDifference gain, uint32_t powerBefore, uint32_t powerAfter);

 private:
  void SetDifference(const PlayerTitlePossessionDifference& gain, uint32_t powerBefore, uint32_t powerAfter);

  engine::Ref<PlayerTitleDefinitionView> playerTitleView{this, "playerTitleView"};
  engine::Ref<character::BattleEfficiencyDifferenceView> battleEfficiencyView{this, "battleEfficiencyView"};
  engine::Ref<engine::SceneObject> powerRow{this, "powerRow"};
  engine::Ref<ui::FightingPowerDialogView> powerView{this, "powerView"};
};

}  // namespace social
