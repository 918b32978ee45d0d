// The worlds that this build knows, and who the player is in each. The result is the number of the chosen one, 0 if the
// player leaves it as it is.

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

  // Asks the worlds, until the handle ends.
  rx::Disposable Setup();

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace home
