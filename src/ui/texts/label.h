// A text that a layout names by its term: { "@type": "Label", "term": "Title/Support" }.

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/ui/text.h"

namespace ui {

class Label : public engine::Text {
 public:
  // Fills values into the text.
  template <class... T>
  void TextFormat(const T&... args) {
    SetText(app::LocalizedFormatString(term, {engine::FormatValue(args)...}));
  }

 protected:
  void Created() override;

 private:
  engine::Setting<std::string> term{this, "term"};
};

}  // namespace ui
