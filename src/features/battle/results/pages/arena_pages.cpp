#include "features/battle/results/pages/arena_pages.h"

#include "app/text/localized_format_string.h"
#include "engine/task/waits.h"
#include "features/battle/results/widgets/number_format.h"
#include "master/look_up.h"
#include "pmaster/all.pb.h"
#include "ui/sounds/in_build_se.h"

namespace battle {
namespace {

// Returns for example "(+25)".
std::string ChangeInBrackets(int64_t before, int64_t after) {
  const char* const sign = after == before ? "±" : after > before ? "+" : "-";
  return engine::Format("({0}{1})", sign, Separated(after - before));
}

bool IsTopArenaRank(const proto::BattleClearParam& standing) {
  return static_cast<int32_t>(standing.arena_rank_point_max()) <= 0;
}

}  // namespace

PageFlow ArenaResultPage::Setup(const BattleResultModel& model) {
  before = model.clear.before();
  after = model.clear.after();
  rankingRewardLabel->SetText(Separated(after.arena_ranking()));
  rankingRewardIncreaseLabel->SetText(ChangeInBrackets(before.arena_ranking(), after.arena_ranking()));
  arenaPointsRewardLabel->SetText(Separated(after.arena_total_point()));
  arenaPointsRewardIncreaseLabel->SetText(ChangeInBrackets(before.arena_total_point(), after.arena_total_point()));
  rankIcon->SetRank(after.arena_rank());
  // The top rank has a maximum of 0 or -1, for which the bar is full.
  arenaRankBar->Setup(static_cast<int>(before.arena_rank_point()), 0, static_cast<int>(before.arena_rank_point_max()));
  return {.shouldClear = true};
}

engine::Task<> ArenaResultPage::Reveal() {
  constexpr double kWaitTime = 0.5;
  auto from = static_cast<int>(before.arena_rank_point());
  for (uint32_t rank = before.arena_rank(); rank <= after.arena_rank(); ++rank) {
    const auto row = master::FirstWith<&pmaster::ArenaRank::id>(rank);
    const int required = row ? static_cast<int>(row->required_pt()) : 0;
    if (required <= 0) co_return arenaRankBar->ShowMax();

    const int to = rank == after.arena_rank() ? static_cast<int>(after.arena_rank_point()) : required;
    ui::Play(ui::InBuildSe::GaugeFill);
    co_await arenaRankBar->Move(from, to, 0, required);
    if (arenaRankBar->SliderValue() >= 1) ui::Play(ui::InBuildSe::GaugeFull);
    from = 0;
  }
  if (!IsTopArenaRank(after))
    toNextRank->SetText(app::Term("BattleResult/ToNextRank", after.arena_rank_point_max() - after.arena_rank_point()));
  co_await engine::Seconds(kWaitTime);
}

PageFlow RankUpPage::Setup(const BattleResultModel& model) {
  const auto& before = model.clear.before();
  const auto& after = model.clear.after();
  rankBefore->SetRank(before.arena_rank());
  rankAfter->SetRank(after.arena_rank());
  statusGroup->Setup(before.arena_parameter(), after.arena_parameter());
  powerDialog->SetValue(static_cast<int>(before.power()), static_cast<int>(after.power()));
  return PageFlow::PopupIf(model.HasRankedUpInArena());
}

engine::Task<> RankUpPage::Reveal() { co_await engine::EndOf(powerDialog->ObserveEnd()); }

}  // namespace battle
