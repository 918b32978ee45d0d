// Takes what the player types.

#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/ui/input.h"
#include "engine/ui/selectable.h"
#include "engine/ui/value_stream.h"

namespace engine {

class Button;
class RectTransform;
class Text;
class TextMarks;

// Which characters may be typed.
enum class CharacterValidation { None = 0, Integer, Decimal, Alphanumeric, Name, EmailAddress };
// `position` is the place of the new character in the text.
bool Accepts(CharacterValidation type, std::string_view text, size_t position, char32_t character);

class InputField : public Selectable, public PointerClickHandler {
 public:
  // Gets the text so far, the place of the new character and the character; answers what is to stand there, or 0.
  using Validate = std::function<char32_t(std::string_view text, size_t position, char32_t character)>;

  InputField();
  ~InputField() override;

  const std::string& String() const { return text; }
  void SetText(std::string value);  // cut to the limit
  rx::Observable<std::string> ObserveText() const;

  size_t CharacterLimit() const { return characterLimit; }  // 0: none
  void SetCharacterLimit(size_t value);
  CharacterValidation ValidationType() const { return validationType; }
  void SetValidationType(CharacterValidation value) { validationType = value; }
  // Each is asked for every character that is typed; the answer of the last one holds. Without any, the validation type
  // decides alone.
  void AddValidator(Validate validate) { validators.push_back(std::move(validate)); }

  // The player is at it: it was touched, and nothing else since.
  bool IsEdited() const { return edited; }
  // As if it had been touched.
  void Edit();
  // Puts what passes at the caret, in place of what is selected; a backspace takes a character away. Lines are
  // joined where the field has only one.
  void Type(std::string_view typed);
  void PressKey(Key key, KeyModifiers modifiers = {});
  // What Return does in a field of one line.
  void SetSubmitButton(Button& button);

  void OnPointerClick(PointerEvent& event) override;
  void OnDeselect() override { StopEditing(); }

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  struct Selection {
    size_t begin, end;
    bool IsEmpty() const { return begin == end; }
  };
  Selection Selected() const;
  std::string SelectedText() const;
  void MoveCaret(size_t to, bool selects);
  void MoveByLines(Key key, bool selects);
  void Replace(Selection part, std::string_view by);
  void Insert(char32_t character);
  void SelectAll();
  void Copy(bool cuts);

  void Change(std::string value);
  char32_t Check(std::string_view before, size_t position, char32_t character) const;
  void Submit() const;
  void ShowText();
  void StopEditing();
  Rect View() const;  // what is seen of the label
  void ScrollTo(const Rect& place);
  void LateUpdate() override;

  Setting<std::string> text{this, "text"};
  Setting<int> characterLimit{this, "characterLimit"};
  Setting<CharacterValidation> validationType{this, "validation"};
  Setting<bool> isPassword{this, "isPassword"};                 // shows stars
  Setting<bool> hasLines{this, "hasLines"};                     // Return begins a new one
  Ref<RectTransform> viewport{this, "viewport", Optional};      // long texts are seen in part
  Ref<Text> label{this, "label", Optional, Under{"viewport"}};  // as large as the viewport
  std::vector<Validate> validators;
  Weak<Button> submitButton;
  bool edited = false;
  size_t caret = 0, anchor = 0;  // in characters; what lies between them is selected
  Weak<TextMarks> marks;         // made when they are first needed
  double caretStart = 0;         // of its blinking
  ValueStream<std::string> values{subscriptions};
};

}  // namespace engine
