// Applies the graphics settings to a 3D scene when it is set up: post-processing, light, and whether characters receive
// shadows.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Camera;
class CameraEffects;
class SceneObject;
}  // namespace engine

namespace app {

// The base class of a stage's own settings for light and post-processing, which are components of its settings object.
class StageLook {
 public:
  virtual ~StageLook() = default;
  // `camera` is null where the scene has no effects.
  virtual void Apply(engine::CameraEffects* camera) = 0;
};

class GameGraphics : public engine::Component {
 public:
  // `stage` has the StageLook components below it. Without a `camera` the main one is configured.
  void Configure(const engine::SceneObject& stage, bool hasSelfShadow, engine::Camera* camera = nullptr);
};

}  // namespace app
