// A number drawn with a sprite for each digit.

#pragma once

#include "engine/ui/image.h"
#include "ui/images/sprite_sets.h"

namespace ui {

class SpriteNumberView : public engine::Component {
 public:
  // A value with more digits than there are images shows as nines.
  void Set(uint32_t value);

 private:
  engine::RefList<engine::Image> images{this, "images", 3};  // the units first
  engine::Setting<SpriteNumber> spriteNumber{this, "spriteNumber"};
  engine::Setting<int> minimumDigit{this, "minimumDigit"};  // filled with leading zeros
};

}  // namespace ui
