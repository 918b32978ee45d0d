/*
 * Gives a dialog its row of buttons and lets callers address them by kind. Setting a text,
 * observing clicks and binding the back key all go through Find(), which knows just the negative,
 * neutral and positive kinds. ButtonDialog sets all three texts when its view is created, and
 * subscribes only to buttons that have one.
 */
#include "ui/dialogs/button_dialog.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace ui {

using engine::LaidOut;
using engine::Under;

namespace {

// The default for all dialogs whose layout doesn't define it.
constexpr LaidOut kRow{R"({ "@style": "dialogButtons" })"};
constexpr LaidOut kButton{R"({ "@style": "dialogButton" })"};
constexpr LaidOut kPrimaryButton{R"({ "@style": "primary" })"};
constexpr LaidOut kText{R"({ "@style": "centered" })"};

}  // namespace

// The parts nest by name: each text lies under its button, and each button under the row. Renaming
// a part means changing the Under of its children too.
ButtonDialogView::ButtonDialogView()
    : buttons(this, "buttons", kRow),
      negativeButton(this, "negativeButton", Under{"buttons"}, kButton),
      negativeButtonText(this, "negativeButtonText", Under{"negativeButton"}, kText),
      neutralButton(this, "neutralButton", Under{"buttons"}, kButton),
      neutralButtonText(this, "neutralButtonText", Under{"neutralButton"}, kText),
      positiveButton(this, "positiveButton", Under{"buttons"}, kPrimaryButton),
      positiveButtonText(this, "positiveButtonText", Under{"positiveButton"}, kText) {}
ButtonDialogView::~ButtonDialogView() = default;

// The result refers to the view's own members, so it must not outlive the view.
ButtonDialogView::Parts ButtonDialogView::Find(BackKeyButton button) const {
  if (button == BackKeyButton::Negative) return {negativeButton, negativeButtonText};
  if (button == BackKeyButton::Neutral) return {neutralButton, neutralButtonText};
  if (button == BackKeyButton::Positive) return {positiveButton, positiveButtonText};
  // Reached for any other kind, including Assign, the default in DialogOptions.
  ThrowInvalidBackKey(button);
}

rx::Disposable ButtonDialogView::SetPositiveTutorialEvent(TutorialEvCode::Enum code) {
  return TutorialEventMaker::BindToButton(*positiveButton, code);
}

void ButtonDialogView::SetButton(BackKeyButton button, const std::string& text) {
  const Parts parts = Find(button);
  // Both calls run even for an empty text, so a reused view keeps neither an old button nor its
  // old text.
  parts.button->Object().SetActive(!text.empty());
  parts.text->SetText(text);
}

rx::Observable<rx::Unit> ButtonDialogView::ObserveClick(BackKeyButton button) const {
  return Find(button).button->ObserveClick();
}

rx::Disposable ButtonDialogView::SetBackKey(BackKeyButton button) { return PressByBackKey(*Find(button).button); }

}  // namespace ui
