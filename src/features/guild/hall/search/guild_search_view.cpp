#include "features/guild/hall/search/guild_search_view.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/input_field.h"
#include "engine/ui/toggle.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "net/api/guild_api.h"
#include "net/api/player_api.h"
#include "proto/player.pb.h"
#include "ui/controls/dropdown_view.h"
#include "ui/controls/sort_dialog.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;

// By Category.
constexpr struct {
  const char *name, *empty;
} kSearchTabs[] = {{"Guild/SearchLeftTabRecommend", "Guild/SearchEmptyList"},
                   {"Guild/SearchLeftTabSearch", "Guild/SearchEmptyList"},
                   {"Guild/SearchLeftTabInvitation", "Guild/SearchEmptyListInvitation"},
                   {"Guild/SearchLeftTabRequest", "Guild/SearchEmptyListRequest"}};

template <class Reply>
GuildList GuildsOf(const Reply& reply) {
  return {reply->guilds().begin(), reply->guilds().end()};
}

}  // namespace

GuildSearchView::GuildSearchView() = default;
GuildSearchView::~GuildSearchView() = default;

Task<> GuildSearchView::StartAsync(std::shared_ptr<GuildSearchArgs> value) {
  arg = std::move(value);
  settings = GuildSearchSettings::Load();
  settings.Sort(arg->lists[Category::Search]);
  rows.emplace(*scrollView);
  searchField->SetText(arg->searchText);
  dropdownPlayStyle->SetValue(settings.playStyle);
  freeOnly->SetOn(settings.isFreeOnly);
  co_await net::PlayerApi::PlayerSync();  // a guild may have accepted the player
  co_await Load(Category::Recommended);
  co_await Load(Category::Invitation);
  SetUpTabs();
  ConnectControls();
}

// ---- tabs

void GuildSearchView::SetUpTabs() {
  const bool isInvited = !arg->lists[Category::Invitation].empty();
  Category first = arg->category;
  if (first == Category::None) first = isInvited ? Category::Invitation : Category::Recommended;

  tabs.emplace(*leftTabButtonGroup);
  for (size_t i = 0; i < std::size(kSearchTabs); ++i)
    tabNodes.push_back(tabs->CreateTabNode(static_cast<Category>(i), Term(kSearchTabs[i].name)));
  tabs->Setup(tabNodes);
  tabs->SelectAt(static_cast<size_t>(first));
  tabNodes[static_cast<size_t>(Category::Invitation)]->isShowBadge = isInvited;
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](Category category) { SelectTab(category); });
}

void GuildSearchView::SelectTab(Category category) {
  if (shown != Category::None) arg->positions[shown] = scrollView->GetContentPosition();
  shown = arg->category = category;
  searchRoot->SetActive(category == Category::Search);
  buttonReload->Object().SetActive(category == Category::Recommended);
  freeOnlyRoot->SetActive(category == Category::Search || category == Category::Recommended);
  Refresh();
  if (IsOutdated(category)) Run(Load(category));
}

bool GuildSearchView::IsOutdated(Category category) const {
  const auto last = fetched.find(category);
  if (last == fetched.end()) return true;
  const bool dependsOnSetting = category == Category::Recommended || category == Category::Search;
  return dependsOnSetting && last->second != settings.isFreeOnly;
}

// ---- lists

Task<GuildList> GuildSearchView::Fetch(Category category) {
  switch (category) {
    case Category::Recommended:
      co_return GuildsOf(co_await net::GuildApi::RecommendListAsync(settings.isFreeOnly));
    case Category::Invitation:
      co_return GuildsOf(co_await net::GuildInviteApi::PlayerRequestListAsync());
    case Category::Request:
      co_return GuildsOf(co_await net::GuildJoinApi::PlayerRequestListAsync());
    default:
      arg->searchText = searchField->String();
      co_return GuildsOf(co_await net::GuildApi::SearchListAsync(arg->searchText, settings.isFreeOnly,
                                                                 settings.playStyle, settings.recruitmentTarget));
  }
}

Task<> GuildSearchView::Load(Category category) {
  GuildList& list = arg->lists[category];
  list = ListedGuilds(category, co_await Fetch(category), GuildUtils::OwnGuildId());
  fetched[category] = settings.isFreeOnly;
  if (category == Category::Search) settings.Sort(list);
  if (category == shown) Refresh();
}

void GuildSearchView::Refresh() {
  const GuildList& list = arg->lists[shown];
  rowSubscriptions.Clear();
  rows->SetList(
      list, [this](GuildSearchListNodeView& view, const proto::GuildForList& guild) { view.Set(shown, guild); },
      [this](GuildSearchListNodeView& view, const proto::GuildForList&) {
        rowSubscriptions << view.ObserveTap().Subscribe(
            [this, &view](auto) { OpenGuild(rows->GetPair(view)->model.guild_id()); });
      });
  scrollView->MoveToTargetPosition(arg->positions[shown]);
  emptyMessage->Object().SetActive(list.empty() && !IsOutdated(shown));
  emptyMessage->SetText(Term(kSearchTabs[static_cast<size_t>(shown)].empty));
}

void GuildSearchView::OpenGuild(uint64_t guildId) {
  arg->positions[shown] = scrollView->GetContentPosition();
  GuildUtils::JumpGuild(guildId);
}

// ---- controls

void GuildSearchView::ConnectControls() {
  const auto reload = [this] {
    arg->positions[shown] = {};
    return Load(shown);
  };
  searchField->SetSubmitButton(*buttonSearch);
  RunOn(buttonSearch->ObserveClick(), reload);
  RunOn(buttonReload->ObserveClick(), reload);
  RunOn(buttonSort->ObserveClick(), [this] { return Sort(); });
  subscriptions << freeOnly->ObserveOn().Skip(1).Subscribe([this](bool isOn) { SetFreeOnly(isOn); });
  subscriptions << dropdownPlayStyle->SelectObservable().Subscribe([this](int style) {
    settings.playStyle = style;
    settings.Save();
  });
}

void GuildSearchView::SetFreeOnly(bool isFreeOnly) {
  settings.isFreeOnly = isFreeOnly;
  settings.Save();
  if (shown == Category::Search) searchField->SetText(arg->searchText);  // discards text that wasn't searched for
  arg->positions[shown] = {};
  Run(Load(shown));
}

Task<> GuildSearchView::Sort() {
  const auto chosen = co_await ui::SortDialogView::Ask(
      {Term("Guild/SortLevel"), Term("Guild/SortCombatPower"), Term("Guild/SortMembers"), Term("Guild/SortFounded")},
      {static_cast<size_t>(settings.sortKey), settings.isAscending});
  if (!chosen) co_return;
  settings.sortKey = static_cast<GuildSearchSettings::SortKey>(chosen->key);
  settings.isAscending = chosen->isAscending;
  settings.Save();
  settings.Sort(arg->lists[Category::Search]);
  arg->positions[shown] = scrollView->GetContentPosition();
  Refresh();
}

}  // namespace guild
