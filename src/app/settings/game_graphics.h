// Fits a 3D scene to the device when it is set up: the camera's effects, the light, the shadows that things throw on
// themselves.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Camera;
class CameraEffects;
class SceneObject;
}  // namespace engine

namespace app {

// What a stage says about its own look. Components of its settings object derive from it.
class StageLook {
 public:
  virtual ~StageLook() = default;
  // `camera` is null where the scene has no effects.
  virtual void Apply(engine::CameraEffects* camera) = 0;
};

class GameGraphics : public engine::Component {
 public:
  // `stage` holds the settings of what is shown, and `camera` shows it: without one, the main camera.
  void Configure(const engine::SceneObject& stage, bool hasSelfShadow, engine::Camera* camera = nullptr);
};

}  // namespace app
