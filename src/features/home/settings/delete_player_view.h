// Deletes the player's character permanently, after a checkbox and a confirmation.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class Text;
class Toggle;
}  // namespace engine

namespace home {

// Returns whether the player continues.
class DeletePlayerConfirmDialogView : public ui::ClosableDialogView<bool> {
 public:
  DeletePlayerConfirmDialogView();
  ~DeletePlayerConfirmDialogView() override;

  void Setup();

 private:
  void Created() override;

  engine::Ref<engine::Toggle> checkMark{this, "checkMark"};
  engine::Ref<engine::Button> buttonCancel{this, "buttonCancel"}, buttonOK{this, "buttonOK"};
};

class DeletePlayerView : public engine::Component {
 public:
  DeletePlayerView();
  ~DeletePlayerView() override;

 private:
  void Created() override;

  engine::Ref<engine::Text> playerText{this, "playerText"};
  engine::Ref<engine::Button> button{this, "button"};
};

}  // namespace home
