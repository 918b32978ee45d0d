#include "engine/ui/input_field.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/text/characters.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

bool IsDigit(char32_t c) { return c >= U'0' && c <= U'9'; }
bool IsAlphanumeric(char32_t c) { return IsDigit(c) || (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z'); }

bool FitsNumber(std::string_view text, size_t position, char32_t c, bool hasFraction) {
  if (position == 0 && text.starts_with('-')) return false;
  if (c == U'.') return hasFraction && text.find('.') == text.npos;
  return IsDigit(c) || (c == U'-' && position == 0);
}

bool FitsEmail(std::string_view text, size_t position, char32_t c) {
  constexpr std::u32string_view kSymbols = U"!#$%&'*+-/=?^_`{|}~";
  const auto isDot = [text](size_t at) { return text[std::min(at, text.size() - 1)] == '.'; };
  if (c == U'@') return text.find('@') == text.npos;
  if (c == U'.') return text.empty() || !(isDot(position) || isDot(position + 1));
  return IsAlphanumeric(c) || kSymbols.find(c) != kSymbols.npos;
}

double Now() { return FrameLoop::Current().Time().unscaled; }

// In the text's own corner, from where it is placed.
Image& MakeCaret(const Text& text) {
  Image& caret = SceneObject::Make("caret", &text.Object()).Add<Image>();
  caret.SetRaycastTarget(false);
  caret.Rectangle().SetAnchors({0, 0}, {0, 0});
  caret.Rectangle().SetPivot({0, 0});
  return caret;
}

}  // namespace

bool Accepts(CharacterValidation type, std::string_view text, size_t position, char32_t character) {
  using enum CharacterValidation;
  if (type == Integer || type == Decimal) return FitsNumber(text, position, character, type == Decimal);
  if (type == EmailAddress) return FitsEmail(text, position, character);
  return type != Alphanumeric || IsAlphanumeric(character);
}

InputField::InputField() : label(this, "label", Optional) {}
InputField::~InputField() = default;

void InputField::SetText(std::string value) {
  if (characterLimit > 0) value = FirstCharacters(value, CharacterLimit());
  Change(std::move(value));
}

void InputField::Change(std::string value) {
  if (value == text.Get()) return;
  text = std::move(value);
  caretStart = Now();
  ShowText();
  values.Tell(text);
}

rx::Observable<std::string> InputField::ObserveText() const {
  return values.Observe<InputField>(*this, [](const InputField& field) { return field.String(); });
}

void InputField::SetCharacterLimit(size_t value) { characterLimit = static_cast<int>(value); }

char32_t InputField::Check(char32_t character) const {
  if (validators.empty())
    return Accepts(validationType, text.Get(), CountCharacters(text.Get()), character) ? character : 0;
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

void InputField::OnPointerClick(PointerEvent&) {
  if (!IsUsable()) return StopEditing();
  edited = true;
  caretStart = Now();
}

void InputField::StopEditing() {
  edited = false;
  if (caret) caret->SetEnabled(false);
}

// The caret follows the text, which may have been laid out anew.
void InputField::LateUpdate() {
  constexpr double kBlinkSeconds = 0.5;
  constexpr float kWidth = 3;
  if (!edited || !label) return;
  if (!caret) caret = MakeCaret(*label);
  const Rect end = label->End();
  caret->Rectangle().SetAnchoredPosition(end.Min() - label->Rectangle().Rect().Min());
  caret->Rectangle().SetSize({kWidth, end.height});
  caret->SetColor(label->Color());
  caret->SetEnabled(IsUsable() && std::fmod(Now() - caretStart, 2 * kBlinkSeconds) < kBlinkSeconds);
}

void InputField::Enabled() {
  Selectable::Enabled();
  ShowText();
}

void InputField::Disabled() {
  Selectable::Disabled();
  StopEditing();
}

void InputField::ShowText() {
  if (label) label->SetText(isPassword ? std::string(CountCharacters(text.Get()), '*') : text.Get());
}

}  // namespace engine
