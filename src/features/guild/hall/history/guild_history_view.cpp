#include "features/guild/hall/history/guild_history_view.h"

#include "app/text/localized_format_string.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "net/api/guild_api.h"
#include "proto/guild.pb.h"

namespace guild {

using app::Term;

void GuildHistoryListNodeView::Set(const HistoryLine& line) const {
  date->SetText(GetDateString(line.createdAt));
  log->SetText(line.text);
}

engine::Task<> GuildHistoryView::StartAsync(scene::Scene&) {
  lines = HistoryLines(*co_await net::GuildApi::HistoryListAsync(HistoryCategory::All));
  rows.emplace(*scrollView);
  tabs.emplace(*leftTabButtonGroup);
  tabs->Setup({tabs->CreateTabNode(HistoryCategory::All, Term("Guild/HistoryLeftTabAll")),
               tabs->CreateTabNode(HistoryCategory::Donation, Term("Guild/HistoryLeftTabDonation")),
               tabs->CreateTabNode(HistoryCategory::Growth, Term("Guild/HistoryLeftTabGrowth")),
               tabs->CreateTabNode(HistoryCategory::Activity, Term("Guild/HistoryLeftTabActivity")),
               tabs->CreateTabNode(HistoryCategory::Reward, Term("Guild/HistoryLeftTabReward"))});
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](HistoryCategory category) { SelectTab(category); });
}

void GuildHistoryView::SelectTab(HistoryCategory category) {
  if (shown) positions[*shown] = scrollView->GetContentPosition();
  shown = category;
  const auto& list = lines[category];
  rows->SetList(list, [](GuildHistoryListNodeView& view, const HistoryLine& line) { view.Set(line); });
  scrollView->MoveToTargetPosition(positions[category]);
  emptyMessage->Object().SetActive(list.empty());
}

}  // namespace guild
