// Checks each typed character of the input field on its object, by the field's validation type. Emoji are rejected.

#pragma once

#include "engine/ui/input_field.h"

namespace ui {

class InputFieldValidator : public engine::Component {
 public:
  // Rejects all characters above U+FFFF, such as emoji.
  static bool Accepts(engine::CharacterValidation type, std::string_view text, size_t position, char32_t character);

 private:
  void Created() override;

  engine::Ref<engine::InputField> target{this, "target", engine::OnSelf};
};

}  // namespace ui
