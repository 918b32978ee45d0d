// What a dialog needs of its view, beside what the kind of dialog asks for.

#pragma once

#include "app/busy/shared_interactable_mask.h"

namespace engine {
class Button;
}

namespace ui {

enum class BackKeyButton {
  Ignore,  // the key does nothing while the dialog is on top
  Assign,  // the view chooses
  Negative,
  Neutral,
  Positive,
};

class IDialogView {
 public:
  virtual ~IDialogView() = default;

  // Lets the back key press that button, until the handle ends.
  virtual rx::Disposable SetBackKey(BackKeyButton button) = 0;
  // How strong a reason must be to lock its buttons.
  virtual app::InteractableMask LockLevel() const { return app::InteractableMask::Dialog; }
};

// What SetBackKey is mostly made of. The button is pressed only while the player could press it too.
rx::Disposable PressByBackKey(engine::Button& button);
// For views that can't press the button they were told.
[[noreturn]] void ThrowInvalidBackKey(BackKeyButton button);

}  // namespace ui
