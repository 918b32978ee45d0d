/*
 * Shows the guild's warehouse as two levels of tabs over two scroll lists, one for items and one
 * for history. Loading fills the GuildWarehouse model and then calls Refresh(), which redraws
 * whatever tab is shown; choosing a tab or a sort order ends in Refresh() too. The history is
 * fetched when one of its tabs first needs it, and a flag tells whether it must be fetched again.
 * A tap on a warehouse item goes through a subject to Present(), which opens the dialog and
 * reloads after a successful gift.
 */
#include "features/guild/warehouse/guild_warehouse_view.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/popups/bonus_detail_popup.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/warehouse/present/present_dialog.h"
#include "master/queries/guilds.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "pmaster/guild.pb.h"
#include "pmaster/item.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "ui/controls/sort_dialog.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;

// Indexed by WarehouseCategory, so the order must match that enum.
constexpr const char* kCategories[] = {"Guild/WarehouseLeftTabWarehouse", "Guild/WarehouseLeftTabResource",
                                       "Guild/WarehouseLeftTabHistory"};

constexpr struct {
  WarehouseTab tab;
  WarehouseCategory category;
  const char* name;
} kCategoryTabs[] = {
    {WarehouseTab::Expendables, WarehouseCategory::Warehouse, "Guild/WarehouseUpperTabExpendables"},
    {WarehouseTab::Others, WarehouseCategory::Warehouse, "Guild/WarehouseUpperTabOthers"},
    {WarehouseTab::SummonsItem, WarehouseCategory::Resource, "Guild/WarehouseUpperTabSummonItems"},
    {WarehouseTab::HistoryAll, WarehouseCategory::History, "Guild/WarehouseUpperTabAll"},
    {WarehouseTab::HistoryReward, WarehouseCategory::History, "Guild/WarehouseUpperTabReward"},
    {WarehouseTab::HistoryAcquisition, WarehouseCategory::History, "Guild/WarehouseUpperTabAcquisition"},
};

// Relies on the history tabs being the last ones in WarehouseTab. A tab of another kind added
// after them would be taken for history.
bool IsHistory(WarehouseTab tab) { return tab >= WarehouseTab::HistoryAll; }

}  // namespace

void GuildWarehouseHistoryNodeView::Setup(const WarehouseHistoryLine& line) const {
  date->SetText(GetDateString(line.createdAt));
  item->SetText(engine::Format("{0} x {1}", line.itemName, line.quantity));
  objectName->SetText(line.objectName);
  rewardMark->SetActive(line.isReward);
  acquisitionMark->SetActive(!line.isReward);
}

Task<> GuildWarehouseView::StartAsync(scene::Scene&) {
  // Both controllers must exist before the first load, since LoadWarehouse() ends in Refresh(),
  // which uses one of them.
  items.emplace(*itemList);
  lines.emplace(*historyList);
  // If this load fails, the tabs are still set up and show empty lists.
  co_await LoadWarehouse();
  SetUpTabs();
  subscriptions << FollowOwnGuild([this] { return LoadAgain(); });
  RunOn(buttonSort->ObserveClick(), [this] { return Sort(); });
  RunOn(rx::Observable<WarehouseItem>(taps), [this](const WarehouseItem& item) { return Present(item); });
}

// The warehouse changes when members complete missions and when the leader gives items away.
Task<> GuildWarehouseView::LoadAgain() {
  co_await LoadWarehouse(net::RequestOption::InBackground);
  // Marks the history as outdated even when it isn't shown, so that the next history tab fetches
  // it. It is fetched at once only if the user is looking at it.
  isHistoryLoaded = false;
  if (IsHistory(shown)) co_await LoadHistory(net::RequestOption::InBackground);
}

// ---- tabs

void GuildWarehouseView::SetUpTabs() {
  for (size_t i = 0; i < tabs.size(); ++i) {
    std::vector<ui::TabNodePtr> nodes;
    tabs[i].emplace(*upperTabButtonGroups[i]);
    // Group i takes the rows of category i: group 0 gets Expendables and Others, group 1
    // SummonsItem, group 2 the three history tabs.
    for (const auto& row : kCategoryTabs)
      if (row.category == static_cast<WarehouseCategory>(i))
        nodes.push_back(tabs[i]->CreateTabNode(row.tab, Term(row.name)));
    tabs[i]->Setup(nodes);
  }
  categories.emplace(*leftTabButtonGroup);
  std::vector<ui::TabNodePtr> nodes;
  for (size_t i = 0; i < std::size(kCategories); ++i)
    nodes.push_back(categories->CreateTabNode(static_cast<WarehouseCategory>(i), Term(kCategories[i])));
  categories->Setup(nodes);
  subscriptions << categories->ObserveTabChanged().Subscribe([this](auto category) { SelectCategory(category); });
  // The first emission of each upper group is skipped, so that it can't switch the list by itself.
  // The category subscription has no skip, and SelectCategory() reads the selected tab of the
  // group it shows.
  for (auto& group : tabs)
    subscriptions << group->ObserveTabChanged().Skip(1).Subscribe([this](WarehouseTab tab) { SelectTab(tab); });
}

void GuildWarehouseView::SelectCategory(WarehouseCategory category) {
  for (size_t i = 0; i < tabs.size(); ++i)
    upperTabButtonGroups[i]->Object().SetActive(i == static_cast<size_t>(category));
  // Returns to the tab last selected in this category, as each group keeps its own selection.
  SelectTab(tabs[static_cast<size_t>(category)]->Selected());
}

void GuildWarehouseView::SelectTab(WarehouseTab tab) {
  const auto list = [&](WarehouseTab each) { return IsHistory(each) ? &*historyList : &*itemList; };
  // The old tab's position must be saved before Refresh() puts other rows into the list.
  // Expendables, Others and SummonsItem share one scroll view, so without this they would also
  // share its position.
  positions[static_cast<size_t>(shown)] = list(shown)->GetContentPosition();
  shown = tab;
  Refresh();
  list(tab)->MoveToTargetPosition(positions[static_cast<size_t>(tab)]);
  // Isn't awaited: the tab appears at once with the history held so far, and LoadHistory()
  // refreshes it when the reply comes.
  if (IsHistory(tab) && !isHistoryLoaded) Run(LoadHistory());
}

// ---- lists

Task<> GuildWarehouseView::LoadWarehouse(net::RequestOption option) {
  const auto reply = co_await net::GuildWarehouseApi::ListAsync().With(option);
  // On an error the former lists and counters stay as they are.
  if (net::ApiErrorCode::Get(reply->error()) != net::ApiErrorCode::None) co_return;
  warehouse.ResetWarehouse(*reply);
  const auto guild = GuildUtils::OwnGuild();
  // The tickets aren't in the warehouse reply but in the guild's own data, so they are taken from
  // there.
  warehouse.ResetResource(*guild);
  if (const auto level = master::GuildLvMaster::FindByLv(guild->lv())) slots = level->warehouse_limit();
  // The resets above append in the order of their source, so the saved order has to be applied
  // again after each load.
  warehouse.Sort(WarehouseSort::Load());
  Refresh();
}

Task<> GuildWarehouseView::LoadHistory(net::RequestOption option) {
  using Api = net::GuildWarehouseApi;
  // Asks for the whole history once. The reward and acquisition tabs filter it locally and need no
  // request.
  const auto reply = co_await Api::HistoryListAsync(Api::HistoryType::All).With(option);
  if (net::ApiErrorCode::Get(reply->error()) != net::ApiErrorCode::None) co_return;
  warehouse.ResetHistory(*reply);
  // Set after success only, so a failed load is tried again when a history tab is next selected.
  isHistoryLoaded = true;
  Refresh();
}

void GuildWarehouseView::Refresh() {
  counter->SetText(Term("Guild/WarehouseSlots", warehouse.UsedSlots(), slots));
  limitCounter->SetText(Term("Guild/WarehousePresents", warehouse.PresentCount(), warehouse.PresentLimit()));
  buttonSort->Object().SetActive(!IsHistory(shown));
  itemList->Object().SetActive(!IsHistory(shown));
  historyList->Object().SetActive(IsHistory(shown));
  IsHistory(shown) ? ShowHistory() : ShowItems();
}

void GuildWarehouseView::ShowItems() {
  const WarehouseItems& list = warehouse.GetItems(shown);
  emptyList->SetActive(list.empty());
  // Drops the tap handlers and the detail popup of the former rows before new ones are added.
  // Otherwise a reused icon could react twice to one tap.
  rowSubscriptions.Clear();
  items->SetList(
      list,
      [](common::BonusIconView& icon, const WarehouseItem& entry) {
        icon.SetBonus(ItemBonus(*entry.item, entry.quantity));
      },
      [this](common::BonusIconView& icon, const WarehouseItem&) {
        rowSubscriptions << icon.OnTap().Subscribe([this, &icon](auto) {
          // Tickets can't be given to members, so a tap shows their details. Other items are sent
          // to Present(), with the model looked up at the moment of the tap.
          if (shown == WarehouseTab::SummonsItem)
            rowSubscriptions << common::BonusDetailPopup::Create(icon.Rectangle(), *icon.GetBonus());
          else
            taps.OnNext(items->GetPair(icon)->model);
        });
      });
}

void GuildWarehouseView::ShowHistory() {
  const auto history = warehouse.GetHistory(shown);
  emptyList->SetActive(history.empty());
  lines->SetList(history, [](GuildWarehouseHistoryNodeView& view, const auto& line) { view.Setup(line); });
}

Task<> GuildWarehouseView::Sort() {
  const WarehouseSort now = WarehouseSort::Load();
  // The dialog works with positions, so the labels must be in the order of WarehouseSort::Key:
  // position 2 is cast to Quantity.
  const auto chosen =
      co_await ui::SortDialogView::Ask({Term("Guild/SortRarity"), Term("Guild/SortType"), Term("Guild/SortQuantity")},
                                       {static_cast<size_t>(now.key), now.isAscending});
  if (!chosen) co_return;
  const WarehouseSort next{static_cast<WarehouseSort::Key>(chosen->key), chosen->isAscending};
  next.Save();
  warehouse.Sort(next);
  Refresh();
}

// Takes the item by value, because a background reload can replace the lists while the dialog is
// open.
Task<> GuildWarehouseView::Present(WarehouseItem item) {
  if (!co_await GuildWarehouseRewardSelectDialogView::Ask(item, warehouse.RemainingPresents())) co_return;
  // The gift adds to the history. Clearing the flag before the wait lets a history tab opened
  // meanwhile fetch it anew.
  isHistoryLoaded = false;
  co_await LoadWarehouse();
}

}  // namespace guild
