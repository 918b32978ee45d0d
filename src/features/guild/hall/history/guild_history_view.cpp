#include "features/guild/hall/history/guild_history_view.h"

#include "app/text/localized_format_string.h"
#include "features/guild/hall/requests/own_guild.h"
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
  rows.emplace(*scrollView);
  co_await Load();
  tabs.emplace(*leftTabButtonGroup);
  tabs->Setup({tabs->CreateTabNode(HistoryCategory::All, Term("Guild/HistoryLeftTabAll")),
               tabs->CreateTabNode(HistoryCategory::Donation, Term("Guild/HistoryLeftTabDonation")),
               tabs->CreateTabNode(HistoryCategory::Growth, Term("Guild/HistoryLeftTabGrowth")),
               tabs->CreateTabNode(HistoryCategory::Activity, Term("Guild/HistoryLeftTabActivity")),
               tabs->CreateTabNode(HistoryCategory::Reward, Term("Guild/HistoryLeftTabReward"))});
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](HistoryCategory category) { SelectTab(category); });
  subscriptions << FollowOwnGuild([this] { return Load(net::RequestOption::InBackground); });
}

engine::Task<> GuildHistoryView::Load(net::RequestOption option) {
  lines = HistoryLines(*co_await net::GuildApi::HistoryListAsync(HistoryCategory::All).With(option));
  if (shown) ShowLines();
}

void GuildHistoryView::SelectTab(HistoryCategory category) {
  if (shown) positions[*shown] = scrollView->GetContentPosition();
  shown = category;
  ShowLines();
  scrollView->MoveToTargetPosition(positions[category]);
}

void GuildHistoryView::ShowLines() {
  const auto& list = lines[*shown];
  rows->SetList(list, [](GuildHistoryListNodeView& view, const HistoryLine& line) { view.Set(line); });
  emptyMessage->Object().SetActive(list.empty());
}

}  // namespace guild
