// Asks in which order the player wants to see their friends.

#pragma once

#include "features/social/friends/rules/friend_lists.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/tabs/general_tab_group.h"

namespace social {

// The result is whether an order was chosen. It is saved then.
class FriendSortDialogView : public ui::ClosableDialogView<bool> {
 public:
  static engine::Task<bool> Ask();

  FriendSortDialogView();
  ~FriendSortDialogView() override;

 private:
  void Created() override;
  void Save();

  engine::Ref<ui::TabButtonGroup> sortOrderTabs, sortKeyTabs;
  engine::Ref<engine::Button> buttonOk;
  std::optional<ui::GeneralTabGroup<SortOrder>> sortOrder;
  std::optional<ui::GeneralTabGroup<SortKey>> sortKey;
};

}  // namespace social
