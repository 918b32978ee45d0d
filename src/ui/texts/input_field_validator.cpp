#include "ui/texts/input_field_validator.h"

namespace ui {
namespace {

constexpr std::u32string_view kAllowEmailSymbolLetters = U"!#$%&'*+-/=?^_`{|}~";

bool IsAsciiDigit(char32_t c) { return c >= U'0' && c <= U'9'; }
bool IsAsciiAlphanumeric(char32_t c) { return IsAsciiDigit(c) || (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z'); }

bool FitsNumber(std::string_view text, size_t position, char32_t c, bool hasFraction) {
  if (position == 0 && text.starts_with('-')) return false;
  if (c == U'.') return hasFraction && text.find('.') == text.npos;
  return IsAsciiDigit(c) || (c == U'-' && position == 0);
}

bool FitsEmail(std::string_view text, size_t position, char32_t c) {
  const auto isDot = [text](size_t at) { return text[std::min(at, text.size() - 1)] == '.'; };
  if (c == U'@') return text.find('@') == text.npos;
  if (c == U'.') return text.empty() || !(isDot(position) || isDot(position + 1));
  return IsAsciiAlphanumeric(c) || kAllowEmailSymbolLetters.find(c) != kAllowEmailSymbolLetters.npos;
}

}  // namespace

bool InputFieldValidator::Accepts(engine::CharacterValidation type, std::string_view text, size_t position,
                                  char32_t character) {
  if (character > 0xFFFF) return false;
  using enum engine::CharacterValidation;
  if (type == Integer || type == Decimal) return FitsNumber(text, position, character, type == Decimal);
  if (type == EmailAddress) return FitsEmail(text, position, character);
  return type != Alphanumeric || IsAsciiAlphanumeric(character);
}

void InputFieldValidator::Created() {
  target->AddValidator([&field = *target](std::string_view text, size_t position, char32_t character) {
    const auto type = field.IsEnabled() ? field.ValidationType() : engine::CharacterValidation::None;
    return Accepts(type, text, position, character) ? character : 0;
  });
}

}  // namespace ui
