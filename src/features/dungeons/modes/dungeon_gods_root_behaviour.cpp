/*
 * Adds the damage ranking and its rewards to the raid screen, and gives the timer view its own
 * kind of remaining time. ShowStage offers the reward button only for a stage that has ranking
 * rewards.
 */
#include "features/dungeons/modes/dungeon_gods_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "features/battle/hud/ranking/damage_ranking_dialog.h"
#include "features/dungeons/modes/rules/dungeon_gods.h"
#include "features/dungeons/stages/detail/dungeon_ranking_bonus_popup.h"

namespace dungeons {

std::unique_ptr<DungeonRemainTime> DungeonGodsTimerView::CreateRemainTime(engine::TimeSpan span) const {
  return std::make_unique<DungeonGodsRemainTime>(span);
}

void DungeonGodsRootBehaviour::Created() {
  Run(battle::DamageRankingDialogUtil::ShowLatest());  // the day's last battle leads back here
  subscriptions << rankingBonusDialogButton->ObserveClick().Subscribe([this](auto) {
    // Assigning disposes of the popup before, so repeated clicks don't stack them. The stage is
    // read at the click, not when subscribing.
    rankingBonusPopup = DungeonRankingBonusPopup::Create(rankingBonusDialogButton->Rectangle(),
                                                         app::Term("Dungeon/RankingRewardTitleDamage"),
                                                         DungeonGodsStage::RankingBonusList(arg->viewStageId));
  });
}

void DungeonGodsRootBehaviour::ShowStage(const StagePtr& stage) {
  rankingBonusDialogButton->Object().SetActive(!DungeonGodsStage::RankingBonusList(stage->Id()).empty());
}

}  // namespace dungeons
