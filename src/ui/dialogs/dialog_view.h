// The interface of all dialog views.

#pragma once

#include "app/busy/shared_interactable_mask.h"

namespace engine {
class Button;
}

namespace ui {

enum class BackKeyButton {
  Ignore,  // disables the key while the dialog is on top
  Assign,  // the view decides
  Negative,
  Neutral,
  Positive,
};

class IDialogView {
 public:
  virtual ~IDialogView() = default;

  // Makes the back key press that button until the handle is disposed.
  virtual rx::Disposable SetBackKey(BackKeyButton button) = 0;
  // The weakest lock that disables its buttons.
  virtual app::InteractableMask LockLevel() const { return app::InteractableMask::Dialog; }
};

// A common implementation of SetBackKey. The key presses the button only while the player can use it.
rx::Disposable PressByBackKey(engine::Button& button);
// For views that don't have the requested button.
[[noreturn]] void ThrowInvalidBackKey(BackKeyButton button);

}  // namespace ui
