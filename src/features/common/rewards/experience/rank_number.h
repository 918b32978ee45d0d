// A level or a rank in large digits.

#pragma once

#include "engine/ui/text.h"

namespace common {

class RankNumber : public engine::Text {
 public:
  void SetValue(uint32_t value) { SetText(std::to_string(value)); }
};

}  // namespace common
