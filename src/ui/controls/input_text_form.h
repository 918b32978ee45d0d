// A text field with its own submit button, which works only for a changed text that isn't blank or too long.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"

namespace ui {

class InputTextForm : public engine::Component {
 public:
  void SetText(const std::string& text);  // what it starts from
  void SetMaxLength(int characters);
  void SetEditable(bool isEditable);  // without its button it only shows the text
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
