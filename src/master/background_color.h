// The colour behind an icon, from the `bg_rgb` text of master data.

#pragma once

#include <string_view>

#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"

namespace master {

// Transparent, with a logged error, when the text is no colour. `row` names its origin: "item master id=7".
inline engine::Color BackgroundColor(std::string_view bgRgb, std::string_view row) {
  if (const auto color = engine::ParseColor(bgRgb)) return *color;
  engine::LogError(engine::Format("Parse error ({0}, bg_rgb={1}).", row, bgRgb));
  return engine::kClear;
}

}  // namespace master
