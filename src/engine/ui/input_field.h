// Takes what the player types.

#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/ui/selectable.h"
#include "engine/ui/value_stream.h"

namespace engine {

class Image;
class Text;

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
  // Appends what passes; a backspace takes the last character away.
  void Type(std::string_view typed);

  void OnPointerClick(PointerEvent& event) override;
  void OnDeselect() override { StopEditing(); }

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  void Change(std::string value);
  char32_t Check(char32_t character) const;
  void ShowText();
  void StopEditing();
  void LateUpdate() override;

  Setting<std::string> text{this, "text"};
  Setting<int> characterLimit{this, "characterLimit"};
  Setting<CharacterValidation> validationType{this, "validation"};
  Setting<bool> isPassword{this, "isPassword"};  // shows stars
  Ref<Text> label;
  std::vector<Validate> validators;
  bool edited = false;
  Weak<Image> caret;      // made when it is first needed
  double caretStart = 0;  // of its blinking
  ValueStream<std::string> values{subscriptions};
};

}  // namespace engine
