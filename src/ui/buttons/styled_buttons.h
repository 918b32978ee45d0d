// Buttons with a shape or a state of their own.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace ui {

// Is hit only inside a circle around its pivot.
class CircleButton : public engine::Button, public engine::HitFilter {
 public:
  bool AcceptsHit(glm::vec2 screenPoint) const override;

 private:
  engine::Setting<float> radius{this, "radius", 50};
};

// Shows one of two sprites. A click only asks for the other: its owner switches it.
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
