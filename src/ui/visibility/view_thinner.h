// Dims its object and everything below it.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"

namespace ui {

class ViewThinner : public engine::Component {
 public:
  void On() { SetThin(true); }
  void Off() { SetThin(false); }
  void SetThin(bool thin) { Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(thin ? thinAlpha.Get() : 1); }

 private:
  engine::Setting<float> thinAlpha{this, "thinAlpha", 0.45f};
};

}  // namespace ui
