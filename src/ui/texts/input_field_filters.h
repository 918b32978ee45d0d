// What players can't type into the input field beside them, however they try.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class InputField;
}

namespace ui {

class InputFieldFilter : public engine::Component {
 protected:
  InputFieldFilter();
  void Created() override;
  virtual std::string Filter(const std::string& text) const = 0;

 private:
  engine::Ref<engine::InputField> inputField{this, "inputField", engine::OnSelf};
};

// Tags for bold and italic letters.
class RemoveRichTextTagFromInputField : public InputFieldFilter {
  std::string Filter(const std::string& text) const override;
};

class RemoveWhitespaceFromInputField : public InputFieldFilter {
  std::string Filter(const std::string& text) const override;
};

}  // namespace ui
