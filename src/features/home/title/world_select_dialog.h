// Lists the worlds with the player's character in each. Returns the number of the selected world, or 0 if the player
// selects none.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace ui {
class VerticalScrollView;
}

namespace home {

class WorldSelectDialog : public ui::ClosableDialogView<uint32_t> {
 public:
  WorldSelectDialog();
  ~WorldSelectDialog() override;

  // Sends the requests to all worlds. Disposing the result cancels them.
  rx::Disposable Setup();

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace home
