#include "ui/alerts/quit_dialog.h"

#include "engine/device/services.h"

namespace ui {

using app::Term;

AlertDialogPtr QuitConfirmationDialog(AlertAction cancel, AlertAction closed) {
  return AlertDialog::Builder()
      .SetBody(Term("Dialog/ApplicationQuitBody"))
      .SetPositiveButton(Term("Dialog/ApplicationQuitOK"), [] { engine::AppServices().life.Quit(); })
      .SetNegativeButton(Term("Cancel"), std::move(cancel))
      .SetBackKeyButton(BackKeyButton::Negative)
      .SetClosedAction(std::move(closed))
      .BuildOnWindow();
}

}  // namespace ui
