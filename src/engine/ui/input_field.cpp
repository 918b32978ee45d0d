#include "engine/ui/input_field.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/text/caret_places.h"
#include "engine/text/characters.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_system.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "engine/ui/text_marks.h"
#include "engine/ui/text_places.h"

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

size_t PlaceLeftOf(size_t caret, std::string_view text) {
  const auto places = CaretPlaces(text);
  const auto at = std::ranges::lower_bound(places, caret);
  return at == places.begin() ? 0 : *std::prev(at);
}

size_t PlaceRightOf(size_t caret, std::string_view text) {
  const auto places = CaretPlaces(text);
  const auto next = std::ranges::upper_bound(places, caret);
  return next == places.end() ? caret : *next;
}

// Returns at most `limit` characters from the beginning, without dividing a letter.
std::string_view WholeLetters(std::string_view text, size_t limit) {
  const auto places = CaretPlaces(text);
  return FirstCharacters(text, *std::prev(std::ranges::upper_bound(places, limit)));
}

double Now() { return FrameLoop::Current().Time().unscaled; }

// Replaces line breaks by spaces, and drops one at the end: a copied line often includes it.
std::string JoinLines(std::string_view text) {
  constexpr std::string_view kBreaks = "\r\n";
  std::string joined;
  for (size_t begin = text.find_first_not_of(kBreaks); begin < text.size();) {
    const size_t end = std::min(text.find_first_of(kBreaks, begin), text.size());
    if (!joined.empty()) joined += ' ';
    joined += text.substr(begin, end - begin);
    begin = text.find_first_not_of(kBreaks, end);
  }
  return joined;
}

// False if a dialog covers the field or it is scrolled out of view.
bool IsInReach(const InputField& field) {
  const auto corners = field.Rectangle().WorldCorners();
  const Graphic* const hit = HitTest((corners[0] + corners[2]) / 2.f);
  return hit && hit->Object().IsInside(field.Object());
}

void EditNext(const InputField& from, bool backwards) {
  std::vector<InputField*> fields;
  for (const Graphic* const graphic : DrawingOrder()) {
    auto* const field = graphic->Object().Get<InputField>();
    if (field && field->IsUsable() && IsInReach(*field)) fields.push_back(field);
  }
  const auto at = std::ranges::find(fields, &from);
  if (at == fields.end()) return;
  const size_t index = size_t(at - fields.begin()) + (backwards ? fields.size() - 1 : 1);
  fields[index % fields.size()]->Edit();
}

}  // namespace

bool Accepts(CharacterValidation type, std::string_view text, size_t position, char32_t character) {
  using enum CharacterValidation;
  if (type == Integer || type == Decimal) return FitsNumber(text, position, character, type == Decimal);
  if (type == EmailAddress) return FitsEmail(text, position, character);
  return type != Alphanumeric || IsAlphanumeric(character);
}

InputField::InputField() = default;
InputField::~InputField() = default;

void InputField::SetText(std::string value) {
  if (characterLimit > 0) value = WholeLetters(value, CharacterLimit());
  // Corrections change the text before the caret, so keep the caret's distance from the end.
  const size_t behind = CountCharacters(text.Get()) - caret, count = CountCharacters(value);
  caret = anchor = count - std::min(count, behind);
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

char32_t InputField::Check(std::string_view before, size_t position, char32_t character) const {
  if (validators.empty()) return Accepts(validationType, before, position, character) ? character : 0;
  char32_t answer = 0;
  for (const Validate& validate : validators) answer = validate(before, position, character);
  return answer;
}

// ---- Editing.

void InputField::Edit() {
  if (!IsUsable()) return StopEditing();
  EventSystem::Current().Select(&Object());
  edited = true;
  caretStart = Now();
  if (label) label->SetOverflow(TextOverflow::Overflow);
}

void InputField::OnPointerClick(PointerEvent& event) {
  if (label) MoveCaret(LetterNear(*label, label->Rectangle().FromScreen(event.position)), false);
  Edit();
}

void InputField::StopEditing() {
  edited = false;
  if (marks) marks->SetEnabled(false);
  if (!label) return;
  label->SetOverflow(hasLines ? TextOverflow::Shrink : TextOverflow::Ellipsis);
  ScrollTo(View());
}

InputField::Selection InputField::Selected() const { return {std::min(caret, anchor), std::max(caret, anchor)}; }

std::string InputField::SelectedText() const {
  const auto [begin, end] = Selected();
  return std::string(FirstCharacters(text.Get(), end).substr(FirstCharacters(text.Get(), begin).size()));
}

void InputField::MoveCaret(size_t to, bool selects) {
  caret = std::min(to, CountCharacters(text.Get()));
  if (!selects) anchor = caret;
  caretStart = Now();
}

void InputField::Replace(Selection part, std::string_view by) {
  const size_t begin = FirstCharacters(text.Get(), part.begin).size(),
               end = FirstCharacters(text.Get(), part.end).size();
  std::string value = text;
  value.replace(begin, end - begin, by);
  caret = anchor = part.begin + CountCharacters(by);
  Change(std::move(value));
}

// Changes the text only once, as a pasted one may be long.
void InputField::Insert(std::string_view letters) {
  const auto [begin, end] = Selected();
  std::string value = text;
  size_t at = FirstCharacters(value, begin).size();
  value.erase(at, FirstCharacters(value, end).size() - at);
  size_t position = begin, count = CountCharacters(value);
  const auto places = CaretPlaces(letters);
  for (size_t i = 1; i < places.size(); ++i) {
    const size_t size = places[i] - places[i - 1];
    const std::string_view letter = FirstCharacters(letters, size);
    letters.remove_prefix(letter.size());
    if (characterLimit > 0 && count + size > CharacterLimit()) continue;
    for (size_t next = 0; next < letter.size();) {
      const char32_t typed = NextCharacter(letter, next), character = typed == U'\t' ? U' ' : typed;
      if (IsControl(character) && character != U'\n') continue;
      const char32_t accepted = Check(value, position, character);
      if (accepted == 0) continue;
      std::string bytes;
      AppendCharacter(bytes, accepted);
      value.insert(at, bytes);
      at += bytes.size();
      ++position;
      ++count;
    }
  }
  if (position == begin) return;
  caret = anchor = position;
  Change(std::move(value));
}

void InputField::Type(std::string_view typed) {
  if (!edited || !IsUsable()) return;
  const std::string fitting = hasLines ? std::string(typed) : JoinLines(typed);
  for (std::string_view rest = fitting; !rest.empty();) {
    const std::string_view letters = rest.substr(0, rest.find('\b'));
    letters.empty() ? PressKey(Key::Backspace) : Insert(letters);
    rest.remove_prefix(std::max<size_t>(letters.size(), 1));
  }
}

void InputField::PressKey(Key key, KeyModifiers modifiers) {
  if (!edited || !IsUsable()) return;
  const Selection selected = Selected();
  const bool selects = modifiers.shift, leaves = !selects && !selected.IsEmpty();
  switch (key) {
    case Key::Left:
      return MoveCaret(leaves ? selected.begin : PlaceLeftOf(caret, text.Get()), selects);
    case Key::Right:
      return MoveCaret(leaves ? selected.end : PlaceRightOf(caret, text.Get()), selects);
    case Key::Up:
    case Key::Down:
    case Key::Home:
    case Key::End:
      return MoveByLines(key, selects);
    case Key::Backspace:
      return Replace(selected.IsEmpty() ? Selection{PlaceLeftOf(caret, text.Get()), caret} : selected, "");
    case Key::Delete:
      return Replace(selected.IsEmpty() ? Selection{caret, PlaceRightOf(caret, text.Get())} : selected, "");
    case Key::Return:
      if (hasLines) return Insert("\n");
      return modifiers.isRepeated ? void() : Submit();
    case Key::Tab:
      return EditNext(*this, modifiers.shift);
    case Key::A:
      return modifiers.control ? SelectAll() : void();
    case Key::C:
    case Key::X:
      return modifiers.control ? Copy(key == Key::X) : void();
    default:
      return;
  }
}

void InputField::MoveByLines(Key key, bool selects) {
  constexpr float kFarAway = 1e5f;
  if (!label) return;
  const Rect at = PlaceBefore(*label, caret);
  glm::vec2 target = at.Center();
  if (key == Key::Up) target.y += at.height;
  if (key == Key::Down) target.y -= at.height;
  if (key == Key::Home) target.x -= kFarAway;
  if (key == Key::End) target.x += kFarAway;
  MoveCaret(LetterNear(*label, target), selects);
}

void InputField::SelectAll() {
  anchor = 0;
  MoveCaret(CountCharacters(text.Get()), true);
}

// Passwords can't be copied.
void InputField::Copy(bool cuts) {
  if (isPassword || Selected().IsEmpty()) return;
  AppServices().system->CopyToClipboard(SelectedText());
  if (cuts) Replace(Selected(), "");
}

void InputField::SetSubmitButton(Button& button) { submitButton = button; }

void InputField::Submit() const {
  Button* const button = submitButton.Get();
  if (button && button->IsUsable() && IsInReach(*this)) button->Click();
}

// ---- Display.

// Update the marks each frame, as the text's layout may have changed.
void InputField::LateUpdate() {
  constexpr double kBlinkSeconds = 0.5;
  constexpr float kWidth = 3, kSelectionAlpha = 0.35f;
  if (!edited || !label) return;
  if (!marks) marks = TextMarks::Make(*label);
  ScrollTo(PlaceBefore(*label, caret));
  const auto [begin, end] = Selected();
  const bool selects = begin != end;
  Rect place = PlaceBefore(*label, caret);
  place.x = std::min(place.x, View().XMax() - kWidth);
  place.width = kWidth;
  marks->Show(selects ? PlacesOf(*label, begin, end) : std::vector{place});
  marks->SetColor(selects ? label->Color().WithAlpha(kSelectionAlpha) : label->Color());
  const bool isLit = selects || std::fmod(Now() - caretStart, 2 * kBlinkSeconds) < kBlinkSeconds;
  marks->SetEnabled(IsUsable() && isLit);
}

Rect InputField::View() const {
  const Rect whole = label->Rectangle().Rect();
  const glm::vec2 scroll = label->Rectangle().AnchoredPosition();
  return {whole.x - scroll.x, whole.y - scroll.y, whole.width, whole.height};
}

// Scrolls only as far as necessary to show `place`, and never beyond the text.
void InputField::ScrollTo(const Rect& place) {
  const Rect whole = label->Rectangle().Rect(), view = View();
  const glm::vec2 size = SizeOf(label->Lines()), corner(whole.x, label->End().y);
  const glm::vec2 lowest = glm::min(whole.Max() - corner - size, 0.f), highest = glm::max(whole.Min() - corner, 0.f);
  const glm::vec2 missing = glm::max(view.Min() - place.Min(), 0.f) - glm::max(place.Max() - view.Max(), 0.f);
  const glm::vec2 scroll = label->Rectangle().AnchoredPosition();
  label->Rectangle().SetAnchoredPosition(glm::clamp(scroll + missing, lowest, highest));
}

void InputField::Created() {
  Selectable::Created();
  if (viewport) viewport->Object().GetOrAdd<RectMask>();
  StopEditing();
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
  if (!label) return;
  std::string shown = isPassword ? std::string(CountCharacters(text.Get()), '*') : text.Get();
  // Replace control characters by one letter each, so that caret positions still match.
  std::ranges::replace_if(shown, [](char byte) { return byte >= 0 && byte < ' ' && byte != '\n'; }, ' ');
  label->SetText(std::move(shown));
}

}  // namespace engine
