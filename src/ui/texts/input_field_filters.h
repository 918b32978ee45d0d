// Components that remove forbidden characters from the input field on their object.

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

// Removes the tags for bold and italic text.
class RemoveRichTextTagFromInputField : public InputFieldFilter {
  std::string Filter(const std::string& text) const override;
};

class RemoveWhitespaceFromInputField : public InputFieldFilter {
  std::string Filter(const std::string& text) const override;
};

}  // namespace ui
