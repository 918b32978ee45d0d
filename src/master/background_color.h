// Converts the `bg_rgb` text in master data to the background colour of an icon.

#pragma once

#include <string_view>

#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"

namespace master {

// Logs an error for an invalid text and returns a transparent colour. `row` names the row in the log: "item master
// id=7".
inline engine::Color BackgroundColor(std::string_view bgRgb, std::string_view row) {
  if (const auto color = engine::ParseColor(bgRgb)) return *color;
  engine::LogError(engine::Format("Parse error ({0}, bg_rgb={1}).", row, bgRgb));
  return engine::kClear;
}

}  // namespace master
