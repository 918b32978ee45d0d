#include "ui/controls/text_button.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/text.h"

namespace ui {

TextButton::TextButton() = default;
TextButton::~TextButton() = default;

void TextButton::SetText(const std::string& text) { label->SetText(text); }

void TextButton::Created() {
  if (!term->empty()) SetText(app::LocalizedFormatString(term));
  Button::Created();
}

}  // namespace ui
