#include "features/social/friends/friend_view.h"

#include "app/clock/app_date_time.h"
#include "audio/se_helper.h"
#include "engine/task/waits.h"
#include "engine/ui/input.h"
#include "engine/ui/input_field.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/sort_dialog.h"
#include "ui/messages/follow_others.h"
#include "ui/messages/general_message.h"

namespace social {
namespace {

using app::Term;
using engine::Task;

struct Tab {
  Category category;
  const char *name, *empty;
  std::vector<FriendAction> forAll = {};
};

// The tabs in the order of the screen.
const std::vector<Tab>& Tabs() {
  using enum FriendAction;
  static const std::vector<Tab> tabs = {
      {Category::Friend, "Friend/LeftTabFriend", "Friend/EmptyListFrined", {ReceiveYell, SendYell}},
      {Category::ApprovalPending,
       "Friend/LeftTabApprovalPending",
       "Friend/EmptyListApprovalPending",
       {Reject, Approve}},
      {Category::Applying, "Friend/LeftTabApplying", "Friend/EmptyListApplying", {Cancel}},
      {Category::Recommended, "Friend/LeftTabRecommended", "Friend/EmptyListRecommended", {Request}},
      {Category::Search, "Friend/LeftTabSearch", "Friend/EmptyListSearch"},
      {Category::Remove, "Friend/LeftTabRemoveFriend", "Friend/EmptyListFrined"},
      {Category::BlockList, "Friend/LeftTabBlockList", "Friend/EmptyListBlockList"}};
  return tabs;
}

size_t IndexOf(Category category) {
  return static_cast<size_t>(std::ranges::find(Tabs(), category, &Tab::category) - Tabs().begin());
}

// The question before an action on a whole list; null if there is none.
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

// The question before an action on one player.
const char* QuestionForOne(FriendAction action) {
  if (action == FriendAction::Remove) return "Friend/DialogConfirmRemoveFriend";
  return action == FriendAction::Unblock ? "Friend/DialogBlockRemove" : nullptr;
}

// The lists that the server sends. The list of friends to remove is made from the friends.
constexpr Category kLoaded[] = {Category::Friend, Category::ApprovalPending, Category::Applying, Category::Recommended,
                                Category::BlockList};
constexpr Category kOfFriends[] = {Category::Friend, Category::ApprovalPending, Category::Applying};

}  // namespace

FriendView::FriendView() = default;
FriendView::~FriendView() = default;

void FriendView::Start(std::shared_ptr<scene::FriendArgs> value) {
  arg = std::move(value);
  if (!arg->lists) arg->lists = std::make_shared<FriendModel>();
  model = std::static_pointer_cast<FriendModel>(arg->lists);
  searchField->SetText(model->SearchedWord());
  rows.emplace(*scrollView);
  ConnectButtons();
  FollowRequests();
  SetUpTabs();
  Reload(kLoaded);
  if (const uint64_t playerId = std::exchange(arg->restoreData.playerId, 0)) Run(ReturnTo(playerId));
}

Task<> FriendView::ReturnTo(uint64_t playerId) {
  const Category category = currentCategory;
  const Category source = category == Category::Remove ? Category::Friend : category;
  co_await engine::Until([this, source] { return !model->IsOutdated(source); });
  const FriendRows& shown = model->Lists().GetList(category);
  const auto row = std::ranges::find(shown, playerId, [](const FriendRow& each) { return each->PlayerId(); });
  if (category != currentCategory || row == shown.end()) co_return;
  co_await PlayerProfileDialogLauncher::Launch(playerId);
}

// ---- tabs

void FriendView::SetUpTabs() {
  const Category first = arg->restoreData.category;  // saved first, because setting up the tabs selects one
  tabs.emplace(*leftTabButtonGroup);
  for (const Tab& tab : Tabs()) tabNodes.push_back(tabs->CreateTabNode(tab.category, Term(tab.name)));
  tabs->Setup(tabNodes);
  if (first != Category::None) tabs->SelectAt(IndexOf(first));
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](Category category) { SelectTab(category); });
}

void FriendView::SelectTab(Category category) {
  if (currentCategory != Category::None) model->positions[currentCategory] = scrollView->GetContentPosition();
  currentCategory = arg->restoreData.category = category;
  searchRoot->SetActive(category == Category::Search);
  buttonReload->Object().SetActive(category == Category::Recommended);
  buttonSort->Object().SetActive(category != Category::Recommended);
  buttonOrganize->Object().SetActive(category == Category::Friend);
  emptyMessage->Object().SetActive(false);
  Refresh(true);
  scrollView->MoveToTargetPosition(model->positions[category]);
  // The number of open requests decides whether the player can send more.
  if (category == Category::Recommended && model->IsOutdated(Category::Applying)) Run(Load(Category::Applying));
  if (model->IsOutdated(category)) Run(Load(category));
}

// Reloads the lists when the player changes a friendship in a profile, or when other players do.
void FriendView::FollowRequests() {
  const auto& events = PlayerProfileDialogEvents::Instance();
  const auto ofFriends = rx::Observable<proto::PlayerDetail>(events.friendRequest)
                             .Merge(events.friendRequestCancel)
                             .Merge(events.friendApproval)
                             .Merge(events.friendRemove);
  subscriptions << events.friendRequest.Subscribe(
      [this](const auto& detail) { model->ForgetSuggestion(detail.player().id()); });
  subscriptions << ofFriends.Subscribe([this](const auto&) { Reload(kOfFriends); });
  subscriptions << ui::FollowOthers([this] {
    Reload(kOfFriends, net::RequestOption::InBackground);
    return engine::Finished();
  });
  subscriptions << events.block.Subscribe([this](bool) { Reload(kLoaded); });
  subscriptions << events.guildTransition.Subscribe([this](uint64_t playerId) {
    arg->restoreData.playerId = playerId;
    model->positions[currentCategory] = scrollView->GetContentPosition();
  });
}

// ---- lists

// Friends and approvals have badges. The open requests limit how many suggested players can be asked.
bool FriendView::IsNeeded(Category category) const {
  if (category == Category::Friend || category == Category::ApprovalPending) return true;
  return category == currentCategory || (category == Category::Applying && currentCategory == Category::Recommended);
}

// Loads the needed lists now, and the others when their tab is selected.
void FriendView::Reload(std::span<const Category> changed, net::RequestOption option) {
  model->Outdate(changed);
  for (const Category category : changed) {
    if (IsNeeded(category)) Run(Load(category, option));
  }
  if (currentCategory == Category::Search && model->HasSearched()) Run(Load(Category::Search, option));
}

Task<> FriendView::Load(Category category, net::RequestOption option) {
  co_await model->Load(category, option);
  // Buttons of the rows act at once, so the rows mustn't move under a finger.
  co_await engine::Until([] { return engine::Input::Current().Touches().empty(); });
  Refresh();
}

Task<> FriendView::SuggestOthers() {
  const auto suggested = [this] {
    std::set<uint64_t> ids;
    for (const FriendRow& row : model->Lists().GetList(Category::Recommended)) ids.insert(row->PlayerId());
    return ids;
  };
  const auto before = suggested();
  co_await Load(Category::Recommended);
  if (suggested() == before) ui::GeneralMessage::Instance().Post(Term("Friend/NoOtherSuggestions"));
}

Task<> FriendView::Search() {
  co_await model->Search(searchField->String());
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
  model->Sort();
  const Friend& lists = model->Lists();
  const FriendRows& shown = lists.GetList(currentCategory);
  rowSubscriptions.Clear();
  rows->SetList(
      shown, [this](FriendMemberListNode& view, const FriendRow& row) { view.Set(*row, currentCategory); },
      [this](FriendMemberListNode& view, const FriendRow&) {
        rowSubscriptions << view.ObserveAction().Subscribe(
            [this, &view](FriendAction action) { rowActions.OnNext({action, rows->GetPair(view)->model}); });
      },
      scrollReset);
  // A list that has changed isn't called empty before it has loaded again, but a message that is shown stays meanwhile.
  const bool isCurrent = emptyMessage->Object().IsActive() || !model->IsOutdated(currentCategory);
  emptyMessage->Object().SetActive(shown.empty() && isCurrent && model->IsKnown(currentCategory));
  emptyMessage->SetText(EmptyText());

  const bool isPending = currentCategory == Category::ApprovalPending;
  countText->SetEnabled(model->IsKnown(isPending ? currentCategory : Category::Friend));
  countText->SetText(isPending ? Term("Friend/PendingCount", lists.GetNum(currentCategory), Friend::ApplyingMaxNum)
                               : Term("Friend/FriendCount", lists.GetNum(Category::Friend), GetMaxFriendNum()));
  const bool hasYells = lists.GetTabBadge(Category::Friend), hasRequests = lists.GetTabBadge(Category::ApprovalPending);
  tabNodes[IndexOf(Category::Friend)]->isShowBadge = hasYells;
  tabNodes[IndexOf(Category::ApprovalPending)]->isShowBadge = hasRequests;
  common::BadgePolling::Instance().SetState(common::ContentType::Friend, hasYells || hasRequests ? 1 : 0);
  RefreshButtons();
}

void FriendView::RefreshButtons() {
  for (const auto& [action, button] : buttonsForAll) (*button)->Object().SetActive(false);
  const auto isPossible = [this](FriendAction action) { return !model->TargetsOfAll(action, currentCategory).empty(); };
  for (const FriendAction action : Tabs()[IndexOf(currentCategory)].forAll) {
    auto& button = *buttonsForAll.at(action);
    button->Object().SetActive(true);
    button->SetInteractable(isPossible(action));
  }
  receiveAllBadge->SetActive(isPossible(FriendAction::ReceiveYell));
  yellAllBadge->SetActive(isPossible(FriendAction::SendYell));
}

std::string FriendView::EmptyText() const {
  if (currentCategory == Category::Search && model->HasRequested()) return Term("Friend/EmptyListSearchRequested");
  if (currentCategory == Category::Search && model->HasSearched()) return Term("Friend/EmptyListSearchSearched");
  return Term(Tabs()[IndexOf(currentCategory)].empty);
}

// ---- actions

void FriendView::ConnectButtons() {
  searchField->SetSubmitButton(*buttonSearch);
  for (const auto& [action, button] : buttonsForAll)
    RunOn((*button)->ObserveClick(), [this, action] { return PerformAll(action); });
  RunOn(rx::Observable<RowAction>(rowActions), [this](const RowAction& asked) { return Perform(asked); });
  RunOn(buttonOrganize->ObserveClick(), [this] { return Organize(); });
  RunOn(buttonSearch->ObserveClick(), [this] { return Search(); });
  RunOn(buttonSort->ObserveClick(), [this] { return Sort(); });
  RunOn(buttonReload->ObserveClick(), [this] { return SuggestOthers(); });
}

void FriendView::Take(FriendAction action, const FriendReactionResult& result) {
  for (const Category category : model->Take(action, result)) {
    if (IsNeeded(category)) Run(Load(category));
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

Task<> FriendView::PerformAll(FriendAction action) {
  const FriendRows targets =
      model->TargetsOfAll(action, currentCategory);  // without those who come during the question
  if (const char* const question = QuestionForAll(action); question && !co_await ui::Confirm(Term(question))) co_return;
  if (action == FriendAction::Approve && model->Lists().IsFull())
    co_return ui::GeneralMessage::Instance().Post(Term("Friend/MessageFriendFrameFull"));
  const auto result = co_await FriendRequests::SendAll(action, targets);
  ui::GeneralMessage::Instance().Post(TextOfAll(action, result));
  Take(action, result);
}

Task<> FriendView::Organize() {
  if (!co_await ui::Confirm(Term("Friend/ConfirmOrganize", OrganizeFriendsDay()))) co_return;
  const FriendRows absent = LongAbsent(model->Lists().GetList(Category::Friend), app::AppDateTime::Now());
  if (absent.empty())
    co_return co_await ui::Inform(Term("Friend/DialogDontHaveFriendsOrganizeVariable", OrganizeFriendsDay()));
  const auto result = co_await FriendRequests::Organize(absent);
  result.responsePlayers.empty() ? audio::SeHelper::Cancel() : audio::SeHelper::Ok();
  ui::GeneralMessage::Instance().Post(TextOfAll(FriendAction::Remove, result));
  Take(FriendAction::Remove, result);
}

}  // namespace social
