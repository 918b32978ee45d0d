// A button with a text on it, as most are:
//
//   "close": { "@type": "TextButton", "term": "Close" }

#pragma once

#include "engine/ui/button.h"
#include "engine/values/color.h"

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
  engine::Ref<engine::Text> label;
  engine::Setting<std::string> term{this, "term"};
  engine::Setting<engine::Color> color{this, "color", engine::Color{0.2f, 0.23f, 0.42f, 1}};
};

}  // namespace ui
