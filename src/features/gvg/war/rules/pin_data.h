#pragma once

#include <cstdint>

#include "features/gvg/war/rules/map/pos.h"

namespace gvg {

// One of the four pins that a side can set on the map.
struct PinData {
  int32_t pinNumber = 0;
  Pos pinPos;
  bool isClear = true;
};

}  // namespace gvg
