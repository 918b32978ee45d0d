#include "ui/images/sprite_number_view.h"

#include "engine/scene/scene_object.h"

namespace ui {

void SpriteNumberView::Set(uint32_t value) {
  const bool overflows = std::to_string(value).size() > images.size();
  int position = 0;
  for (const auto image : images) {
    image->SetSprite(spriteNumber->Get(overflows ? 9 : value % 10));
    image->Object().SetActive(value > 0 || position < std::max(1, minimumDigit.Get()));
    value /= 10;
    ++position;
  }
}

}  // namespace ui
