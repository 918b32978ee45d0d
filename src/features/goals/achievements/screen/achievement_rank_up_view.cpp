#include "features/goals/achievements/screen/achievement_rank_up_view.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "ui/sounds/in_build_se.h"

namespace goals {

engine::Task<> AchievementRankUpView::Play(AchievementRankDefinition previous, AchievementRankDefinition current,
                                           items::PowerChange power) {
  const auto& resources = assets::ResourceContext::Instance();
  previousIcon->SetSprite(resources.AchievementRankIcon(previous.rankIndex));
  currentIcon->SetSprite(resources.AchievementRankIcon(current.rankIndex));
  previousRank->SetText(previous.name);
  currentRank->SetText(current.name);
  battleEfficiencyView->SetDifference(character::Subtract(current.Buff(), previous.Buff()));
  ActivateIfPowerChanged(power);
  ui::Play(ui::InBuildSe::RankUp);
  return Appear(app::Term("Achievement/RankUp"), /*isSuccess=*/true, nullptr);
}

}  // namespace goals
