// A text that a layout names by its term: { "@type": "Label", "term": "Title/Support" }.
// Where values belong into it, use a LocalizeFormatText.

#pragma once

#include "engine/ui/text.h"

namespace ui {

class Label : public engine::Text {
 protected:
  void Created() override;

 private:
  engine::Setting<std::string> term{this, "term"};
};

}  // namespace ui
