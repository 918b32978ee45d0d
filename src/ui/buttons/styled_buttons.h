// Buttons with a special shape or state.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace ui {

// A button that only reacts within a circle around its pivot.
class CircleButton : public engine::Button, public engine::HitFilter {
 public:
  bool AcceptsHit(glm::vec2 screenPoint) const override;

 private:
  engine::Setting<float> radius{this, "radius", 50};
};

// A button with two sprites. A click doesn't change the sprite; the owner does.
class SwitchSpriteButton : public engine::Button {
 public:
  bool IsOn() const { return isOn; }
  void Switch(bool value);
  rx::Observable<bool> ObserveSwitch() const;

 private:
  engine::Ref<engine::Image> image{this, "image"};
  engine::Setting<engine::SpritePtr> onSprite{this, "onSprite"}, offSprite{this, "offSprite"};
  bool isOn = false;
};

}  // namespace ui
