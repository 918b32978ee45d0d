// A text field for the player's input.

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

// The kinds of characters that may be typed.
enum class CharacterValidation { None = 0, Integer, Decimal, Alphanumeric, Name, EmailAddress };
// `position` is the new character's index in the text.
bool Accepts(CharacterValidation type, std::string_view text, size_t position, char32_t character);

class InputField : public Selectable, public PointerClickHandler {
 public:
  // Receives the text, the index of the new character and the character. Returns the character to insert, or 0 for
  // none.
  using Validate = std::function<char32_t(std::string_view text, size_t position, char32_t character)>;

  InputField();
  ~InputField() override;

  const std::string& String() const { return text; }
  void SetText(std::string value);  // shortened to the character limit
  rx::Observable<std::string> ObserveText() const;

  size_t CharacterLimit() const { return characterLimit; }  // 0 for no limit
  void SetCharacterLimit(size_t value);
  CharacterValidation ValidationType() const { return validationType; }
  void SetValidationType(CharacterValidation value) { validationType = value; }
  // Every validator is called for each typed character, and the last one's result is used. Without validators, only the
  // validation type applies.
  void AddValidator(Validate validate) { validators.push_back(std::move(validate)); }

  // True from the touch on the field until another touch elsewhere.
  bool IsEdited() const { return edited; }
  // Starts editing as if the field had been touched.
  void Edit();
  // Inserts the valid characters at the caret, replacing the selection; a backspace deletes a character. A field with a
  // single line joins lines.
  void Type(std::string_view typed);
  void PressKey(Key key, KeyModifiers modifiers = {});
  // Sets the button that Return presses in a field with a single line.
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
  void Insert(std::string_view letters);
  void SelectAll();
  void Copy(bool cuts);

  void Change(std::string value);
  char32_t Check(std::string_view before, size_t position, char32_t character) const;
  void Submit() const;
  void ShowText();
  void StopEditing();
  Rect View() const;  // the visible part of the label
  void ScrollTo(const Rect& place);
  void LateUpdate() override;

  Setting<std::string> text{this, "text"};
  Setting<int> characterLimit{this, "characterLimit"};
  Setting<CharacterValidation> validationType{this, "validation"};
  Setting<bool> isPassword{this, "isPassword"};                 // shows asterisks
  Setting<bool> hasLines{this, "hasLines"};                     // Return starts a new line
  Ref<RectTransform> viewport{this, "viewport", Optional};      // shows a part of long texts
  Ref<Text> label{this, "label", Optional, Under{"viewport"}};  // has the size of the viewport
  std::vector<Validate> validators;
  Weak<Button> submitButton;
  bool edited = false;
  size_t caret = 0, anchor = 0;  // positions in characters; the selection is between them
  Weak<TextMarks> marks;         // created on demand
  double caretStart = 0;         // start time of the blinking
  ValueStream<std::string> values{subscriptions};
};

}  // namespace engine
