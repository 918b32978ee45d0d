#include "features/battle/results/pages/ranking_pages.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/task/waits.h"
#include "features/battle/results/widgets/number_format.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "ui/dialogs/show_rows.h"
#include "ui/styles/color_palette.h"

namespace battle {

void ContributionRank::Show(const ContributionRankEntry& entry) {
  contributionRank->SetText(std::to_string(entry.rank));
  contributionRankIcon->SetColor(ui::MedalColor(entry.rank));
  memberThumbnail->LoadPlayer(assets::ThumbnailPlayerData::From(entry.summary));
  playerName->SetText(entry.summary.nickname());
  jobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(entry.summary.job_id()));
  jobLevel->SetText(app::Term("Level", entry.summary.job_level()));
  contributionGauge->SetValue(static_cast<float>(entry.score) / 100);
  contributionPercent->SetText(engine::Format("{0}%", entry.score));
  ownMark->SetActive(entry.isPlayer);
  RunOn(playerDetails->ObserveClick(),
        [id = entry.summary.player_id()] { return social::PlayerProfileDialogLauncher::Launch(id); });
}

PageFlow ContributionRankPage::Setup(const BattleResultModel& model) {
  ui::ShowRows(contributionRanks, VisibleContributionRanks(model.contributionRanks, contributionRanks.size()));
  return PageFlow::OwnScreenIf(model.HasContributionRanks());
}

void DamageRankView::Show(const std::pair<uint32_t, proto::DamageRank>& rankAndEntry) {
  const auto& [rank, entry] = rankAndEntry;
  rankText->SetText(std::to_string(rank));
  rankIcon->SetColor(ui::MedalColor(rank));
  playerNameLabel->SetText(entry.name());
  contributionLabel->SetText(Separated(entry.score()));
  playerParty->SetActive(entry.party());
  mvp->SetActive(rank == 1);
}

PageFlow DamageRankPage::Setup(const BattleResultModel& model) {
  using Entry = std::pair<uint32_t, proto::DamageRank>;
  std::vector<Entry> entries(model.clear.damage_ranking().begin(), model.clear.damage_ranking().end());
  std::ranges::sort(entries, {}, &Entry::first);
  entries.resize(std::min(entries.size(), damageRanks.size()));
  ui::ShowRows(damageRanks, entries);
  return PageFlow::OwnScreenIf(model.HasDamageRanks());
}

engine::Task<> DamageRankPage::Reveal() { co_await engine::Seconds(1); }

}  // namespace battle
