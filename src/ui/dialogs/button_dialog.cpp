#include "ui/dialogs/button_dialog.h"

#include "engine/ui/button.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/text.h"

namespace ui {

using engine::LaidOut;
using engine::Under;

namespace {

// A row at the bottom, in every dialog whose layout doesn't say otherwise.
constexpr LaidOut kRow{R"({ "@rect": { "anchorMin": [0.04, 0.06], "anchorMax": [0.96, 0.26], "size": [0, 0] },
                            "alignment": "MiddleCenter", "spacing": 30 })"};
constexpr LaidOut kButton{R"({ "@rect": { "size": [300, 100] },
                               "@components": [ { "@type": "Plate", "color": [0.2, 0.23, 0.42] } ] })"};
constexpr LaidOut kText{R"({ "style": { "size": 30 } })"};

}  // namespace

ButtonDialogView::ButtonDialogView()
    : buttons(this, "buttons", kRow),
      negativeButton(this, "negativeButton", Under{"buttons"}, kButton),
      negativeButtonText(this, "negativeButtonText", Under{"negativeButton"}, kText),
      neutralButton(this, "neutralButton", Under{"buttons"}, kButton),
      neutralButtonText(this, "neutralButtonText", Under{"neutralButton"}, kText),
      positiveButton(this, "positiveButton", Under{"buttons"}, kButton),
      positiveButtonText(this, "positiveButtonText", Under{"positiveButton"}, kText) {}
ButtonDialogView::~ButtonDialogView() = default;

ButtonDialogView::Parts ButtonDialogView::Find(BackKeyButton button) const {
  if (button == BackKeyButton::Negative) return {negativeButton, negativeButtonText};
  if (button == BackKeyButton::Neutral) return {neutralButton, neutralButtonText};
  if (button == BackKeyButton::Positive) return {positiveButton, positiveButtonText};
  ThrowInvalidBackKey(button);
}

void ButtonDialogView::SetButton(BackKeyButton button, const std::string& text) {
  const Parts parts = Find(button);
  parts.button->Object().SetActive(!text.empty());
  parts.text->SetText(text);
}

rx::Observable<rx::Unit> ButtonDialogView::ObserveClick(BackKeyButton button) const {
  return Find(button).button->ObserveClick();
}

rx::Disposable ButtonDialogView::SetBackKey(BackKeyButton button) { return PressByBackKey(*Find(button).button); }

}  // namespace ui
