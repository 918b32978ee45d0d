/*
 * Shows one page of one ranking at a time. Setup connects the tabs and the paging control to
 * ShowPage, which blanks the old content and starts a load; the answer then fills the list, the
 * paging and the player's own rank. Setup has to run before Open, because the loads use the model
 * it stores and Open selects among the tabs it creates.
 */
#include "features/dungeons/arena/screen/dungeon_arena_ranking_view.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"

namespace dungeons {

namespace {

using Type = net::ArenaRankingType;

struct RankingTab {
  Type type;
  const char* name;
};
// The order matters: it is the order of the tabs, and Open takes an entry's index as the index of
// its tab.
constexpr RankingTab kTabs[] = {{Type::All, "Dungeon/ArenaRankingLeftTabSeasonRanking"},
                                {Type::Friend, "Dungeon/ArenaRankingLeftTabFriend"},
                                {Type::GuildMember, "Dungeon/ArenaRankingLeftTabGuildMember"},
                                {Type::PreviousSeason, "Dungeon/ArenaRankingLeftTabPreviousSeason"}};

// The rankings of friends and of the guild have a single page, whatever total the server sends.
uint32_t TotalOf(Type type, const DungeonArenaRankingData& data) {
  // For the paged rankings a total above RankingPageMaxCount is cut down to it. A friends' list of
  // 12 players gives 12, even if the server reports 300.
  const bool hasPages = type == Type::All || type == Type::PreviousSeason;
  return hasPages ? std::min(data.total, net::ArenaApi::RankingPageMaxCount) : static_cast<uint32_t>(data.list.size());
}

}  // namespace

void DungeonArenaRankingView::Setup(DungeonArenaRankingModel& shown) {
  model = &shown;
  std::vector<ui::TabNodePtr> nodes;
  for (const auto& tab : kTabs) {
    const auto node = nodes.emplace_back(std::make_shared<ui::TabButtonGroupNode>(app::Term(tab.name)));
    // The type is copied into the handler, which is called long after the loop has ended. A newly
    // chosen tab starts at page 1.
    subscriptions << node->onSelect.Subscribe([this, type = tab.type](auto) { ShowPage(type, 1); });
  }
  leftTabButtonGroup->Setup(nodes);
  // Turning a page keeps the ranking that was shown last.
  subscriptions << rankingPaging->ObservePageChange().Subscribe(
      [this](int page) { ShowPage(currentRankingType, static_cast<uint32_t>(page)); });
}

void DungeonArenaRankingView::Open(Type type) {
  Object().SetActive(true);
  const auto* const tab = std::ranges::find(kTabs, type, &RankingTab::type);
  // The distance from the table's start is the tab's index, so GuildMember, the third entry,
  // selects 2. A type without an entry selects the first tab.
  leftTabButtonGroup->SelectNode(tab == std::end(kTabs) ? 0 : static_cast<size_t>(tab - kTabs), false);
  ShowPage(type, 1);
}

void DungeonArenaRankingView::ShowPage(Type type, uint32_t page) {
  currentRankingType = type;
  // The old rank, list and paging disappear before the request, so that they don't stand under the
  // new tab while it loads.
  myRankText->SetText("-");
  rankingScrollList->Object().SetActive(false);
  rankingPaging->Object().SetActive(false);
  // Assigning here disposes of the load before it, so a slow answer for a page already left can't
  // overwrite the newer one.
  loading = Load(type, page).Owned();
}

engine::Task<> DungeonArenaRankingView::Load(Type type, uint32_t page) {
  const auto data = co_await model->GetRankingData(type, net::ArenaApi::RankingPageLimit, page);
  ShowList(data);
  rankingPaging->SetPage(static_cast<int>(page), static_cast<int>(TotalOf(type, data)),
                         static_cast<int>(net::ArenaApi::RankingPageLimit));
  // A rank of 0 means that the player has none, and the "-" from ShowPage stays.
  if (!data.list.empty() && data.myRank != 0) myRankText->SetText(app::ToCommaString(data.myRank));
}

void DungeonArenaRankingView::ShowList(const DungeonArenaRankingData& data) {
  // The list calls update for its cells after this method has returned, when data may be gone. The
  // callback therefore shares ownership of a copy.
  const auto players = std::make_shared<const std::vector<DungeonArenaRankingPlayerData>>(data.list);
  const auto update = [this, players](engine::SceneObject& cell, int index) {
    auto& row = *cell.Get<social::RankingListNodeView>();
    const auto& player = (*players)[static_cast<size_t>(index)];
    row.Set(player.row, app::Term("Ranking/ValueCombatPower"));
    row.OnTap([this, player](const auto&) { playerSelect.OnNext(player); });
  };
  rankingScrollList->Object().SetActive(true);
  rankingScrollList->UseCells<social::RankingListNodeView>();
  rankingScrollList->ResetList(static_cast<int>(players->size()), update, {}, true);
}

}  // namespace dungeons
