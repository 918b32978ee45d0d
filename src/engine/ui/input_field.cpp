#include "engine/ui/input_field.h"

#include "engine/scene/scene_object.h"
#include "engine/text/characters.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

bool IsDigit(char32_t c) { return c >= U'0' && c <= U'9'; }
bool IsLetter(char32_t c) { return (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z'); }

bool Accepts(CharacterValidation type, std::string_view text, char32_t c) {
  switch (type) {
    case CharacterValidation::Integer:
      return IsDigit(c) || (c == U'-' && text.empty());
    case CharacterValidation::Decimal:
      return IsDigit(c) || (c == U'-' && text.empty()) || (c == U'.' && text.find('.') == std::string_view::npos);
    case CharacterValidation::Alphanumeric:
      return IsDigit(c) || IsLetter(c);
    case CharacterValidation::EmailAddress:
      if (c == U'@') return text.find('@') == std::string_view::npos;
      return IsDigit(c) || IsLetter(c) ||
             std::u32string_view(U"!#$%&'*+-/=?^_`{|}~.").find(c) != std::u32string_view::npos;
    default:
      return true;
  }
}

}  // namespace

InputField::InputField() : label(this, "label", Optional) {}
InputField::~InputField() = default;

void InputField::SetText(std::string value) {
  if (characterLimit > 0) value = FirstCharacters(value, CharacterLimit());
  Change(std::move(value));
}

void InputField::Change(std::string value) {
  if (value == text.Get()) return;
  text = std::move(value);
  ShowText();
  values.Tell(text);
}

rx::Observable<std::string> InputField::ObserveText() const {
  return values.Observe<InputField>(*this, [](const InputField& field) { return field.String(); });
}

void InputField::SetCharacterLimit(size_t value) { characterLimit = static_cast<int>(value); }

char32_t InputField::Check(char32_t character) const {
  if (validators.empty()) return Accepts(validationType, text.Get(), character) ? character : 0;
  char32_t answer = 0;
  for (const Validate& validate : validators) answer = validate(text.Get(), CountCharacters(text.Get()), character);
  return answer;
}

void InputField::Type(std::string_view typed) {
  if (!edited || !IsUsable()) return;
  for (size_t at = 0; at < typed.size();) {
    const char32_t character = NextCharacter(typed, at);
    const size_t count = CountCharacters(text.Get());
    if (character == U'\b') {
      if (count > 0) Change(std::string(FirstCharacters(text.Get(), count - 1)));
      continue;
    }
    if (characterLimit > 0 && count >= CharacterLimit()) continue;
    if (const char32_t accepted = Check(character)) {
      std::string longer = text;
      AppendCharacter(longer, accepted);
      Change(std::move(longer));
    }
  }
}

void InputField::OnPointerClick(PointerEvent&) { edited = IsUsable(); }

void InputField::Enabled() {
  Selectable::Enabled();
  ShowText();
}

void InputField::Disabled() {
  Selectable::Disabled();
  edited = false;
}

void InputField::ShowText() {
  if (label) label->SetText(isPassword ? std::string(CountCharacters(text.Get()), '*') : text.Get());
}

}  // namespace engine
