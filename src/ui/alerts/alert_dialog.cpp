#include "ui/alerts/alert_dialog.h"

#include "engine/ui/button.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/text.h"
#include "ui/resident_view.h"

namespace ui {

using app::Term;
using engine::Under;

AlertDialogView::AlertDialogView()
    : body(this, "body"),
      buttons(this, "buttons"),
      negativeButton(this, "negativeButton", Under{"buttons"}),
      negativeButtonText(this, "negativeButtonText", Under{"negativeButton"}),
      neutralButton(this, "neutralButton", Under{"buttons"}),
      neutralButtonText(this, "neutralButtonText", Under{"neutralButton"}),
      positiveButton(this, "positiveButton", Under{"buttons"}),
      positiveButtonText(this, "positiveButtonText", Under{"positiveButton"}) {}
AlertDialogView::~AlertDialogView() = default;

void AlertDialogView::SetBody(const std::string& text) {
  body->SetText(titleText.empty() ? text : titleText + "\n\n" + text);
}

AlertDialogView::Parts AlertDialogView::Find(BackKeyButton button) const {
  if (button == BackKeyButton::Negative) return {negativeButton, negativeButtonText};
  if (button == BackKeyButton::Neutral) return {neutralButton, neutralButtonText};
  if (button == BackKeyButton::Positive) return {positiveButton, positiveButtonText};
  ThrowInvalidBackKey(button);
}

void AlertDialogView::SetButton(BackKeyButton button, const std::string& text) {
  const Parts parts = Find(button);
  parts.button->Object().SetActive(!text.empty());
  parts.text->SetText(text);
}

rx::Observable<rx::Unit> AlertDialogView::ObserveClick(BackKeyButton button) const {
  return Find(button).button->ObserveClick();
}

rx::Disposable AlertDialogView::SetBackKey(BackKeyButton button) { return PressByBackKey(*Find(button).button); }

void AlertDialog::ViewCreated(AlertDialogView& view) {
  view.SetTitle(options.title);
  view.SetBody(options.body);
  Wire(view, BackKeyButton::Negative, options.negative);
  Wire(view, BackKeyButton::Neutral, options.neutral);
  Wire(view, BackKeyButton::Positive, options.positive);
}

void AlertDialog::Wire(AlertDialogView& view, BackKeyButton which, const DialogButton& button) {
  view.SetButton(which, button.text);
  if (!button.Active()) return;
  subscriptions << view.ObserveClick(which).Subscribe([this, &button](auto) { RunAndClose(button.clicked); });
}

AlertDialog::Builder::Builder(DialogSetup<AlertDialogView> setup)
    : DialogBuilder(ResidentView<AlertDialogView>(), std::move(setup)) {}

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

}  // namespace ui
