// The companions who speak in tutorials.

#pragma once

#include "app/text/localized_format_string.h"

namespace story {

struct NavigatorPreset {
  uint32_t id = 0;  // 0: no portrait
  app::LocalizedFormatString label;

  // 1 to 4; throws ArgumentError for any other.
  static NavigatorPreset Of(uint32_t id);
  // The picture's file; throws like Of.
  std::string Portrait() const;
};

}  // namespace story
