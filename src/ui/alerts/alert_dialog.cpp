#include "ui/alerts/alert_dialog.h"

#include "engine/ui/text.h"
#include "ui/dialogs/until_closed.h"

namespace ui {

using app::Term;

AlertDialogView::AlertDialogView() = default;
AlertDialogView::~AlertDialogView() = default;

void AlertDialogView::Show(const Content& content) {
  titleText = content.title;
  SetBody(content.body);
}

void AlertDialogView::SetBody(const std::string& text) {
  body->SetText(titleText.empty() ? text : titleText + "\n\n" + text);
}

AlertDialogPtr OpenOk(const std::string& body, AlertAction ok) { return OpenOk(body, Term("Close"), std::move(ok)); }

AlertDialogPtr OpenOk(const std::string& body, const std::string& okText, AlertAction ok) {
  return AlertDialog::Builder()
      .SetBody(body)
      .SetPositiveButton(okText, std::move(ok))
      .SetBackKeyButton(BackKeyButton::Positive)
      .BuildOnWindow();
}

AlertDialogPtr OpenOkCancel(const std::string& body, AlertAction ok, AlertAction cancel) {
  return BuildOkCancel(body, std::move(ok), std::move(cancel)).BuildOnWindow();
}

AlertDialogPtr OpenOkCancel(const std::string& body, const std::string& okText, AlertAction ok, AlertAction cancel) {
  return OpenOkCancel(body, okText, Term("Cancel"), std::move(ok), std::move(cancel));
}

AlertDialogPtr OpenOkCancel(const std::string& body, const std::string& okText, const std::string& cancelText,
                            AlertAction ok, AlertAction cancel) {
  return BuildOkCancel(body, {})
      .SetPositiveButton(okText, std::move(ok))
      .SetNegativeButton(cancelText, std::move(cancel))
      .BuildOnWindow();
}

AlertDialog::Builder BuildOkCancel(const std::string& body, AlertAction ok, AlertAction cancel) {
  AlertDialog::Builder builder;
  builder.SetBody(body)
      .SetPositiveButton(Term("OK"), std::move(ok))
      .SetNegativeButton(Term("Cancel"), std::move(cancel))
      .SetBackKeyButton(BackKeyButton::Negative);
  return builder;
}

engine::Task<bool> Confirm(std::string body, std::string okText, std::string cancelText) {
  const auto pressed = co_await AnswerOf(OpenOkCancel(body, okText, cancelText, {}));
  co_return pressed == BackKeyButton::Positive;
}

engine::Task<> Inform(std::string body, std::string okText) { co_await AnswerOf(OpenOk(body, okText)); }

}  // namespace ui
