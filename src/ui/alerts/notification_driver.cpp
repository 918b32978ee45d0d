#include "ui/alerts/notification_driver.h"

#include "ui/alerts/alert_dialog.h"

namespace ui {

engine::Task<> NotificationDriverByAlertDialog::Drive(app::LocalizedFormatString message) {
  const auto dialog = AlertDialog::Builder()
                          .SetBody(message)
                          .SetNeutralButton(app::Term("Close"))
                          .SetBackKeyButton(BackKeyButton::Neutral)
                          .BuildOnWindow();
  rx::CompositeDisposable shown;
  shown << Owned(dialog);
  co_await dialog->UntilDisposed();
}

}  // namespace ui
