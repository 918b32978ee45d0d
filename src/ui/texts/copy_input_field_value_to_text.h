// Copies the text of an input field to another text.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

namespace ui {

class CopyInputFieldValueToText : public engine::Component {
 public:
  CopyInputFieldValueToText();
  ~CopyInputFieldValueToText() override;

 protected:
  void Created() override;

 private:
  engine::Ref<engine::InputField> source{this, "source", engine::OnSelf};  // the field on the same object by default
  engine::Ref<engine::Text> target{this, "target"};
};

}  // namespace ui
