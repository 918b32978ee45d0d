#include "features/goals/achievements/screen/achievement_rank_views.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"

namespace goals {

void AchievementRankStatusView::Show(const AchievementRankDefinition& rank, uint64_t totalExp) {
  const AchievementRankProgress progress = rank.Progress(totalExp);
  rankIcon->SetSprite(assets::ResourceContext::Instance().AchievementRankIcon(rank.rankIndex));
  rankName->SetText(rank.name);
  const uint64_t counted = std::min(progress.currentExp, progress.requirementExp);  // the last rank gets more
  exp->SetText(app::Term("Achievement/RankExp", counted, progress.requirementExp));
  percentage->SetText(app::Term("Achievement/Percentage", progress.Percentage()));
  meter->SetValue(static_cast<float>(progress.Percentage()) / 100);
}

void AchievementRankStatusView::ShowDailyBonus(bool canGain) {
  buttonToGainDailyBonus->SetInteractable(canGain);
  canGain ? dailyBonusBadge->Show(0) : dailyBonusBadge->Hide();
  dailyBonusLabel->SetText(app::Term(canGain ? "Achievement/DailyBonus" : "Achievement/DailyBonusGained"));
}

void AchievementRankListElement::SetRank(const AchievementRankDefinition& rank, bool isCurrent) {
  icon->SetSprite(assets::ResourceContext::Instance().AchievementRankIcon(rank.rankIndex));
  rankName->SetText(rank.name);
  const auto granted = rank.Buff();
  buff->SetSnapshot(granted);
  noBuff->SetActive(granted.Values().empty());
  dailyBonus->SetBonuses(common::ToBonuses(rank.dailyBonus));
  activeFrame->SetActive(isCurrent);
}

void AchievementRankListWindow::SetRanks(std::vector<AchievementRankDefinition> ranks, uint32_t currentRank) {
  const auto current = std::ranges::find(ranks, currentRank, &AchievementRankDefinition::rankIndex);
  const int count = static_cast<int>(ranks.size()), index = static_cast<int>(current - ranks.begin());
  rankList->UseCells<AchievementRankListElement>();
  rankList->ResetList(count, [ranks = std::move(ranks), currentRank](engine::SceneObject& cell, int i) {
    const AchievementRankDefinition& rank = ranks[static_cast<size_t>(i)];
    cell.Get<AchievementRankListElement>()->SetRank(rank, rank.rankIndex == currentRank);
  });
  if (index < count) rankList->MoveToTargetIndex(index);
}

}  // namespace goals
