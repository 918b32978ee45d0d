// Reports missing entries that a frame or the master data refers to.

#pragma once

#include <string_view>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/gvg/war/rules/enums.h"

namespace gvg {

// `map.at(key)` with an error message that names the missing entry.
auto& Required(auto& map, auto key, std::string_view what) {
  const auto found = map.find(key);
  if (found == map.end())
    throw engine::KeyNotFound(engine::Format("The war has no {0} {1}.", what, static_cast<int>(key)));
  return found->second;
}

}  // namespace gvg
