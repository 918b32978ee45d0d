// Scrolls the texture of its object's renderer at the stage's speed, for water and clouds.

#pragma once

#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"
#include "figures/time/time_manager.h"

#include "engine/loop/frame_loop.h"

namespace figures {

class UvScroll : public engine::Component {
 private:
  void Update() override {
    auto* const renderer = Object().Get<engine::Renderer>();
    if (!renderer) return;
    const auto seconds = static_cast<float>(engine::FrameLoop::Current().Time().delta);
    offset += speed.Get() * seconds * TimeManager::NormalizedBattleStageScale();
    renderer->properties.Set("_MainTex_ST", glm::vec4(1, 1, offset));
  }

  engine::Setting<glm::vec2> speed{this, "speed", glm::vec2(0)};  // in texture sizes a second
  glm::vec2 offset{0};
};

}  // namespace figures
