#include "ui/controls/input_text_form.h"

#include "engine/scene/scene_object.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"

namespace ui {

void InputTextForm::Created() {
  inputField->SetSubmitButton(*button);
  subscriptions << inputField->ObserveText().Subscribe([this](const auto&) { UpdateButton(); });
}

void InputTextForm::SetText(const std::string& text) {
  original = text;
  inputField->SetText(text);
  UpdateButton();
}

void InputTextForm::SetMaxLength(int characters) {
  maxLength = characters;
  UpdateButton();
}

void InputTextForm::SetEditable(bool isEditable) {
  inputField->SetInteractable(isEditable);
  button->Object().SetActive(isEditable);
}

rx::Observable<std::string> InputTextForm::ObserveSubmitted() const {
  return button->ObserveClick().Select([this](auto) { return inputField->String(); });
}

void InputTextForm::UpdateButton() {
  const std::string& text = inputField->String();
  const bool fits = static_cast<int>(engine::CountCharacters(text)) <= maxLength;
  button->SetInteractable(text != original && !engine::IsBlank(text) && fits);
}

}  // namespace ui
