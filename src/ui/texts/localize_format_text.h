// A text whose term is in the layout and whose values are set by code:
//
//   "stock": { "term": "Event/ExchangeStock" }   // ExchangeStock = {0} left
//   stock->TextFormat(12);

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/ui/text.h"

namespace ui {

class LocalizeFormatText : public engine::Text {
 public:
  // Without a term the text stays unchanged.
  template <class... T>
  void TextFormat(const T&... args) {
    if (!term->empty()) SetText(app::LocalizedFormatString(term, {engine::FormatValue(args)...}));
  }

 private:
  engine::Setting<std::string> term{this, "term"};
};

}  // namespace ui
