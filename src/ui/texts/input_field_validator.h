// Checks each character that is typed into the input field beside it, by the field's validation type, and keeps emoji
// out.

#pragma once

#include "engine/ui/input_field.h"

namespace ui {

class InputFieldValidator : public engine::Component {
 public:
  // Characters outside the basic plane, such as emoji, never pass.
  static bool Accepts(engine::CharacterValidation type, std::string_view text, size_t position, char32_t character);

 private:
  void Created() override;

  engine::Ref<engine::InputField> target{this, "target", engine::OnSelf};
};

}  // namespace ui
