// Asks for the key and direction by which to sort a list:
//
//   if (const auto chosen = co_await SortDialogView::Ask({Term("Friend/SortLogin"), …}, saved)) …

#pragma once

#include "ui/dialogs/closable_dialog.h"
#include "ui/tabs/tab_button_group.h"

namespace ui {

struct SortChoice {
  size_t key = 0;  // index in the list of keys
  bool isAscending = false;
};

class SortDialogView : public ClosableDialogView<std::optional<SortChoice>> {
 public:
  // Returns none if the player closes the dialog.
  static engine::Task<std::optional<SortChoice>> Ask(std::vector<std::string> keys, SortChoice now);

  ~SortDialogView() override;

 private:
  void Created() override;
  void Show(const std::vector<std::string>& keys, SortChoice now);

  engine::Ref<TabButtonGroup> sortOrderTabs{this, "sortOrderTabs"}, sortKeyTabs{this, "sortKeyTabs"};
  engine::Ref<engine::Button> buttonOk{this, "buttonOk"};
  SortChoice chosen;
};

}  // namespace ui
