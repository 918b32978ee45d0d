#include "features/guild/gve/dialogs/gve_top_battle_log_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/dungeons/stages/detail/show_cells.h"
#include "net/api/guild_contents_api.h"
#include "proto/gvg.pb.h"
#include "ui/dialogs/open_closable.h"

namespace guild {

void GvETopBattleLogNodeView::Setup(const proto::GveHistoryInfo& entry) {
  const auto& round = entry.gve_round();
  const auto own = GvEGuildInfo::GetSelf(&round, {});
  const bool isWon = round.winner_guild_id() == own.guildId;
  objectVictory->SetActive(isWon);
  objectLose->SetActive(!isWon);
  day->SetText(app::Term("GvE/Round", round.round()));
  ep->SetText(app::ToCommaString(static_cast<int64_t>(entry.point())));
  battleCounter->UpdateView(own, GvEGuildInfo::GetRival(&round, entry.rival_guild()));
}

engine::Task<> GvETopBattleLogDialogView::Open() {
  const auto history = co_await net::GvEApi::HistoryAsync();
  std::vector<proto::GveHistoryInfo> rounds(history->histories().begin(), history->histories().end());
  std::ranges::stable_sort(rounds, {}, [](const auto& entry) { return entry.gve_round().round(); });
  co_await ui::ShowClosable<GvETopBattleLogDialogView>([rounds](auto& view) {
    dungeons::ShowCells<GvETopBattleLogNodeView>(*view.scrollList, rounds, &GvETopBattleLogNodeView::Setup);
  });
}

}  // namespace guild
