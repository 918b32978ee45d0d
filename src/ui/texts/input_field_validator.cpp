#include "ui/texts/input_field_validator.h"

namespace ui {

bool InputFieldValidator::Accepts(engine::CharacterValidation type, std::string_view text, size_t position,
                                  char32_t character) {
  return character <= 0xFFFF && engine::Accepts(type, text, position, character);
}

void InputFieldValidator::Created() {
  target->AddValidator([&field = *target](std::string_view text, size_t position, char32_t character) {
    const auto type = field.IsEnabled() ? field.ValidationType() : engine::CharacterValidation::None;
    return Accepts(type, text, position, character) ? character : 0;
  });
}

}  // namespace ui
