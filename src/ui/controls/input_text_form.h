// An input field with a submit button, which is enabled only for a changed text that is neither blank nor too long.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"

namespace ui {

class InputTextForm : public engine::Component {
 public:
  void SetText(const std::string& text);  // sets the initial text
  void SetMaxLength(int characters);
  void SetEditable(bool isEditable);  // if false, hides the button and only shows the text
  rx::Observable<std::string> ObserveSubmitted() const;

 private:
  void Created() override;
  void UpdateButton();

  engine::Ref<engine::InputField> inputField{this, "inputField"};
  engine::Ref<engine::Button> button{this, "button"};
  engine::Setting<int> maxLength{this, "maxLength", 100};
  std::string original;
};

}  // namespace ui
