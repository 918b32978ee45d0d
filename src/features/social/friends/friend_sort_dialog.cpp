#include "features/social/friends/friend_sort_dialog.h"

#include "app/text/localized_format_string.h"
#include "ui/dialogs/open_closable.h"
#include "ui/dialogs/until_closed.h"

namespace social {
namespace {

// The terms are in the order of the values.
template <class T>
void SetUp(std::optional<ui::GeneralTabGroup<T>>& group, ui::TabButtonGroup& view,
           std::initializer_list<const char*> terms, T selected) {
  group.emplace(view);
  std::vector<ui::TabNodePtr> nodes;
  for (const char* const term : terms)
    nodes.push_back(group->CreateTabNode(static_cast<T>(nodes.size()), app::Term(term)));
  group->Setup(nodes);
  group->SelectAt(static_cast<size_t>(selected));
}

}  // namespace

engine::Task<bool> FriendSortDialogView::Ask() {
  ui::ClosableDialog<FriendSortDialogView>::Builder builder(ui::ResidentView<FriendSortDialogView>(), [](auto&) {});
  return ui::AnswerOf(builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow());
}

FriendSortDialogView::FriendSortDialogView()
    : sortOrderTabs(this, "sortOrderTabs"), sortKeyTabs(this, "sortKeyTabs"), buttonOk(this, "buttonOk") {}
FriendSortDialogView::~FriendSortDialogView() = default;

void FriendSortDialogView::Created() {
  const FriendSort saved = FriendSort::Load();
  SetUp(sortOrder, *sortOrderTabs, {"Friend/SortDescending", "Friend/SortAscending"}, saved.order);
  SetUp(sortKey, *sortKeyTabs,
        {"Friend/SortLogin", "Friend/SortCombatPower", "Friend/SortJobLv", "Friend/SortNickname"}, saved.key);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
  subscriptions << buttonOk->ObserveClick().Subscribe([this](auto) { Save(); });
}

void FriendSortDialogView::Save() {
  FriendSort{sortKey->Selected(), sortOrder->Selected()}.Save();
  SendResult(true);
}

}  // namespace social
