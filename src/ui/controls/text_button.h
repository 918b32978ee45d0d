// A button whose text is set by code. For a fixed text, use a Button with a "term" in its layout.

#pragma once

#include "engine/ui/button.h"

namespace engine {
class Text;
}

namespace ui {

class TextButton : public engine::Button {
 public:
  TextButton();
  ~TextButton() override;
  void SetText(const std::string& text);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> label{this, "label"};
  engine::Setting<std::string> term{this, "term"};
};

}  // namespace ui
