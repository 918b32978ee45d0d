#include "ui/texts/input_field_filters.h"

#include <regex>

#include "engine/text/blank.h"
#include "engine/text/characters.h"
#include "engine/ui/input_field.h"

namespace ui {

InputFieldFilter::InputFieldFilter() = default;

void InputFieldFilter::Created() {
  if (!inputField) return;
  subscriptions << inputField->ObserveText().Subscribe([this](const std::string& text) {
    if (std::string filtered = Filter(text); filtered != text) inputField->SetText(std::move(filtered));
  });
}

std::string RemoveRichTextTagFromInputField::Filter(const std::string& text) const {
  static const std::regex tags("</*[ib]>");
  return std::regex_replace(text, tags, "");
}

std::string RemoveWhitespaceFromInputField::Filter(const std::string& text) const {
  std::string filtered;
  for (size_t at = 0; at < text.size();) {
    const size_t begin = at;
    engine::NextCharacter(text, at);
    const auto character = std::string_view(text).substr(begin, at - begin);
    if (!engine::IsBlank(character)) filtered += character;
  }
  return filtered;
}

}  // namespace ui
