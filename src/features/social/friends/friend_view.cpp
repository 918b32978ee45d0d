#include "features/social/friends/friend_view.h"

#include "app/clock/app_date_time.h"
#include "engine/task/waits.h"
#include "engine/ui/input_field.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "net/api/friend_api.h"
#include "net/api/player_api.h"
#include "proto/social.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/sort_dialog.h"
#include "ui/messages/general_message.h"

namespace social {
namespace {

using app::Term;
using engine::Task;
using master::WithPlayerSummary;

// By Category.
constexpr struct {
  const char *name, *empty;
  std::vector<FriendAction> (*forAll)() = [] { return std::vector<FriendAction>(); };
} kTabs[] = {
    {"Friend/LeftTabFriend", "Friend/EmptyListFrined",
     [] { return std::vector{FriendAction::ReceiveYell, FriendAction::SendYell}; }},
    {"Friend/LeftTabApprovalPending", "Friend/EmptyListApprovalPending",
     [] { return std::vector{FriendAction::Reject, FriendAction::Approve}; }},
    {"Friend/LeftTabApplying", "Friend/EmptyListApplying", [] { return std::vector{FriendAction::Cancel}; }},
    {"Friend/LeftTabRecommended", "Friend/EmptyListRecommended", [] { return std::vector{FriendAction::Request}; }},
    {"Friend/LeftTabSearch", "Friend/EmptyListSearch"},
    {"Friend/LeftTabRemoveFriend", "Friend/EmptyListFrined"},
    {"Friend/LeftTabBlockList", "Friend/EmptyListBlockList"},
};

// Asked before something is done to a whole list; null if nothing is asked.
const char* QuestionForAll(FriendAction action) {
  switch (action) {
    case FriendAction::Reject:
      return "Friend/DialogConfirmRejectFriendRequest";
    case FriendAction::Approve:
      return "Friend/DialogConfirmAllApprove";
    case FriendAction::Cancel:
      return "Friend/DialogConfirmCancelFriendRequest";
    case FriendAction::Request:
      return "Friend/DialogConfirmAllApplying";
    default:
      return nullptr;
  }
}

// Asked before something is done to one player.
const char* QuestionForOne(FriendAction action) {
  if (action == FriendAction::Remove) return "Friend/DialogConfirmRemoveFriend";
  return action == FriendAction::Unblock ? "Friend/DialogBlockRemove" : nullptr;
}

// What the server keeps a list of. Friends to remove come with the friends.
constexpr Category kLoaded[] = {Category::Friend, Category::ApprovalPending, Category::Applying, Category::Recommended,
                                Category::BlockList};
constexpr Category kOfFriends[] = {Category::Friend, Category::ApprovalPending, Category::Applying};

using Players = std::vector<master::PlayerOtherSummaryData>;

Task<Players> PlayersOf(Category category) {
  switch (category) {
    case Category::ApprovalPending:
      return WithPlayerSummary(net::FriendApi::ApprovalListAsync());
    case Category::Applying:
      return WithPlayerSummary(net::FriendApi::RequestListAsync());
    case Category::Recommended:
      return WithPlayerSummary(net::PlayerApi::RecommendListAsync());
    case Category::BlockList:
      return WithPlayerSummary(net::BlockApi::ListAsync());
    default:
      return WithPlayerSummary(net::FriendApi::ListAsync(/*isAddBlockPlayer=*/true));
  }
}

}  // namespace

FriendView::FriendView()
    : leftTabButtonGroup(this, "leftTabButtonGroup"),
      countText(this, "countText"),
      emptyMessage(this, "emptyMessage"),
      searchRoot(this, "searchRoot"),
      searchField(this, "searchField"),
      buttonSearch(this, "buttonSearch"),
      buttonSort(this, "buttonSort"),
      buttonReload(this, "buttonReload"),
      buttonOrganize(this, "buttonOrganize"),
      buttonReceiveAll(this, "buttonReceiveAll"),
      buttonYellAll(this, "buttonYellAll"),
      buttonRejectAll(this, "buttonRejectAll"),
      buttonApprovalAll(this, "buttonApprovalAll"),
      buttonCancellationAll(this, "buttonCancellationAll"),
      buttonRequestAll(this, "buttonRequestAll"),
      scrollView(this, "scrollView") {}
FriendView::~FriendView() = default;

void FriendView::Start(std::shared_ptr<scene::FriendArgs> value) {
  arg = std::move(value);
  rows.emplace(*scrollView);
  ConnectButtons();
  FollowProfiles();
  SetUpTabs();
  Reload(kLoaded);
  if (const uint64_t playerId = std::exchange(arg->restoreData.playerId, 0)) Run(ReturnTo(playerId));
}

Task<> FriendView::ReturnTo(uint64_t playerId) {
  const Category category = currentCategory;
  searchField->SetText(arg->restoreData.searchText);
  if (category == Category::Search) co_await Search();
  const Category source = category == Category::Remove ? Category::Friend : category;
  co_await engine::Until([this, source] { return !outdated.contains(source); });
  const FriendRows& shown = lists.GetList(category);
  const auto row = std::ranges::find(shown, playerId, [](const FriendRow& each) { return each->PlayerId(); });
  if (category != currentCategory || row == shown.end()) co_return;
  rows->MoveToTargetIndex(int(row - shown.begin()));
  co_await PlayerProfileDialogLauncher::Launch(playerId);
}

// ---- tabs

void FriendView::SetUpTabs() {
  const Category first = arg->restoreData.category;  // setting them up selects the first one
  tabs.emplace(*leftTabButtonGroup);
  for (size_t i = 0; i < std::size(kTabs); ++i)
    tabNodes.push_back(tabs->CreateTabNode(static_cast<Category>(i), Term(kTabs[i].name)));
  tabs->Setup(tabNodes);
  if (first != Category::None) tabs->SelectAt(static_cast<size_t>(first));
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](Category category) { SelectTab(category); });
}

void FriendView::SelectTab(Category category) {
  positions[currentCategory] = scrollView->GetContentPosition();
  currentCategory = arg->restoreData.category = category;
  searchRoot->SetActive(category == Category::Search);
  buttonReload->Object().SetActive(category == Category::Recommended);
  buttonSort->Object().SetActive(category != Category::Recommended);
  buttonOrganize->Object().SetActive(category == Category::Friend);
  Refresh(true);
  scrollView->MoveToTargetPosition(positions[category]);
  if (outdated.contains(category)) Run(Load(category));
}

// A profile that was opened from here may have changed the lists.
void FriendView::FollowProfiles() {
  const auto& events = PlayerProfileDialogEvents::Instance();
  const auto ofFriends = rx::Observable<proto::PlayerDetail>(events.friendRequest)
                             .Merge(events.friendRequestCancel)
                             .Merge(events.friendApproval)
                             .Merge(events.friendRemove);
  subscriptions << events.friendRequest.Subscribe(
      [this](const auto& detail) { lists.RemoveData(Category::Recommended, detail.player().id()); });
  subscriptions << ofFriends.Subscribe([this](const auto&) { Reload(kOfFriends); });
  subscriptions << events.block.Subscribe([this](bool) { Reload(kLoaded); });
  subscriptions << events.guildTransition.Subscribe([this](uint64_t playerId) {
    arg->restoreData.playerId = playerId;
    arg->restoreData.searchText = searchField->String();
  });
}

// ---- lists

// At once what is shown or has a badge, the others when their tab is selected.
void FriendView::Reload(std::span<const Category> changed) {
  outdated.insert(changed.begin(), changed.end());
  for (const Category category : changed) {
    const bool hasBadge = category == Category::Friend || category == Category::ApprovalPending;
    if (hasBadge || category == currentCategory) Run(Load(category));
  }
  if (currentCategory == Category::Search && hasSearched) Run(Search());
}

Task<> FriendView::Load(Category category) {
  Players players = co_await PlayersOf(category);
  if (category == Category::Recommended)
    std::erase_if(players, [](const auto& player) { return player.otherPlayer.is_friend_approval() != 0; });
  outdated.erase(category);
  lists.ResetList(category, players);
  if (category == Category::Friend) lists.ResetList(Category::Remove, players);
  Refresh();
}

Task<> FriendView::Search() {
  const std::string word = searchField->String();
  hasSearched = true;
  lists.ResetList(Category::Search,
                  word.empty() ? Players() : co_await WithPlayerSummary(net::PlayerApi::SearchListAsync(word)));
  Refresh(true);
}

Task<> FriendView::Sort() {
  const FriendSort now = FriendSort::Load();
  const auto chosen = co_await ui::SortDialogView::Ask(
      {Term("Friend/SortLogin"), Term("Friend/SortCombatPower"), Term("Friend/SortJobLv"), Term("Friend/SortNickname")},
      {static_cast<size_t>(now.key), now.order == SortOrder::Ascending});
  if (!chosen) co_return;
  FriendSort{static_cast<SortKey>(chosen->key), chosen->isAscending ? SortOrder::Ascending : SortOrder::Descending}
      .Save();
  Refresh(true);
}

void FriendView::Refresh(bool scrollReset) {
  if (currentCategory == Category::None) return;
  lists.Sort(FriendSort::Load());
  const FriendRows& shown = lists.GetList(currentCategory);
  rowSubscriptions.Clear();
  rows->SetList(
      shown, [this](FriendMemberListNode& view, const FriendRow& row) { view.Set(*row, currentCategory); },
      [this](FriendMemberListNode& view, const FriendRow&) {
        rowSubscriptions << view.ObserveAction().Subscribe(
            [this, &view](FriendAction action) { rowActions.OnNext({action, rows->GetPair(view)->model}); });
      },
      scrollReset);
  emptyMessage->Object().SetActive(shown.empty());
  emptyMessage->SetText(EmptyText());

  const bool isPending = currentCategory == Category::ApprovalPending;
  countText->SetText(isPending ? Term("Friend/PendingCount", lists.GetNum(currentCategory), Friend::ApplyingMaxNum)
                               : Term("Friend/FriendCount", lists.GetNum(Category::Friend), GetMaxFriendNum()));
  const bool hasYells = lists.GetTabBadge(Category::Friend), hasRequests = lists.GetTabBadge(Category::ApprovalPending);
  tabNodes[static_cast<size_t>(Category::Friend)]->isShowBadge = hasYells;
  tabNodes[static_cast<size_t>(Category::ApprovalPending)]->isShowBadge = hasRequests;
  common::BadgePolling::Instance().SetState(common::ContentType::Friend, hasYells || hasRequests ? 1 : 0);
  RefreshButtons();
}

void FriendView::RefreshButtons() {
  for (auto* const button : buttonsForAll) (*button)->Object().SetActive(false);
  for (const FriendAction action : kTabs[static_cast<size_t>(currentCategory)].forAll()) {
    auto& button = *buttonsForAll[static_cast<size_t>(action)];
    button->Object().SetActive(true);
    button->SetInteractable(!TargetsOfAll(action).empty());
  }
}

std::string FriendView::EmptyText() const {
  if (currentCategory == Category::Search && hasSearched) return Term("Friend/EmptyListSearchSearched");
  return Term(kTabs[static_cast<size_t>(currentCategory)].empty);
}

// ---- actions

void FriendView::ConnectButtons() {
  for (size_t i = 0; i < buttonsForAll.size(); ++i)
    RunOn((*buttonsForAll[i])->ObserveClick(), [this, i] { return PerformAll(static_cast<FriendAction>(i)); });
  RunOn(rx::Observable<RowAction>(rowActions), [this](const RowAction& asked) { return Perform(asked); });
  RunOn(buttonOrganize->ObserveClick(), [this] { return Organize(); });
  RunOn(buttonSearch->ObserveClick(), [this] { return Search(); });
  RunOn(buttonSort->ObserveClick(), [this] { return Sort(); });
  RunOn(buttonReload->ObserveClick(), [this] { return Load(Category::Recommended); });
}

void FriendView::Take(FriendAction action, const FriendReactionResult& result) {
  for (const Category category : Apply(action, result, lists)) {
    outdated.insert(category);
    if (category == Category::Friend || category == currentCategory) Run(Load(category));
  }
  Refresh();
}

Task<> FriendView::Perform(RowAction asked) {
  const auto& [action, row] = asked;
  if (const char* const question = QuestionForOne(action);
      question && !co_await ui::Confirm(Term(question, row->Name())))
    co_return;
  const auto result = co_await FriendRequests::Send(action, row);
  ui::GeneralMessage::Instance().Post(TextOf(action, result));
  Take(action, result);
}

FriendRows FriendView::TargetsOfAll(FriendAction action) const {
  if (action == FriendAction::Request && lists.GetList(Category::Applying).size() >= Friend::ApplyingMaxNum) return {};
  FriendRows targets = lists.GetList(currentCategory);
  std::erase_if(targets, [action](const FriendRow& row) { return !IsPossible(action, row->relation); });
  return targets;
}

Task<> FriendView::PerformAll(FriendAction action) {
  if (const char* const question = QuestionForAll(action); question && !co_await ui::Confirm(Term(question))) co_return;
  if (action == FriendAction::Approve && lists.IsFull())
    co_return ui::GeneralMessage::Instance().Post(Term("Friend/MessageFriendFrameFull"));
  const auto result = co_await FriendRequests::SendAll(action, TargetsOfAll(action));
  ui::GeneralMessage::Instance().Post(TextOfAll(action, result));
  Take(action, result);
}

Task<> FriendView::Organize() {
  if (!co_await ui::Confirm(Term("Friend/ConfirmOrganize", OrganizeFriendsDay()))) co_return;
  const FriendRows absent = LongAbsent(lists.GetList(Category::Friend), app::AppDateTime::Now());
  if (absent.empty())
    co_return co_await ui::Inform(Term("Friend/DialogDontHaveFriendsOrganizeVariable", OrganizeFriendsDay()));
  const auto result = co_await FriendRequests::Organize(absent);
  ui::GeneralMessage::Instance().Post(TextOfAll(FriendAction::Remove, result));
  Take(FriendAction::Remove, result);
}

}  // namespace social
