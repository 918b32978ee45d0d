// Shows a number with a sprite for each digit.

#pragma once

#include "engine/ui/image.h"
#include "ui/images/sprite_sets.h"

namespace ui {

class SpriteNumberView : public engine::Component {
 public:
  // If the value has more digits than there are images, all images show a nine.
  void Set(uint32_t value);

 private:
  engine::RefList<engine::Image> images{this, "images", 3};  // the first one shows the ones
  engine::Setting<SpriteNumber> spriteNumber{this, "spriteNumber"};
  engine::Setting<int> minimumDigit{this, "minimumDigit"};  // adds leading zeros
};

}  // namespace ui
