// The characters that speak in tutorials.

#pragma once

#include "app/text/localized_format_string.h"

namespace story {

struct NavigatorPreset {
  uint32_t id = 0;  // 0 is no portrait
  app::LocalizedFormatString label;

  // `id` is 1 to 4; others throw ArgumentError.
  static NavigatorPreset Of(uint32_t id);
  // The file name of the portrait. Throws like Of.
  std::string Portrait() const;
};

}  // namespace story
