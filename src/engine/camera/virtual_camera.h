// Virtual cameras: the main camera takes over the one with the highest priority, blending from one to the next.

#pragma once

#include <optional>

#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"

namespace engine {

// The parameters of a camera's shaking.
struct NoiseProfile {
  float amplitude = 0.1f;  // in world units
  float frequency = 10;    // oscillations a second
};
using NoiseProfilePtr = std::shared_ptr<const NoiseProfile>;

struct CameraNoise {
  NoiseProfilePtr profile;
  float amplitudeGain = 1, frequencyGain = 1;
};

class VirtualCamera : public Component {
 public:
  Setting<int> priority{this, "priority", 10};
  Setting<float> fieldOfView{this, "fieldOfView", 60};
  Weak<SceneObject> follow;  // the camera takes over its position
  Weak<SceneObject> lookAt;  // the camera looks at it
  std::optional<CameraNoise> noise;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend class CameraBrain;
  void Aim();
  uint64_t turn = 0;  // among equal priorities the latest wins
};

// Applies the active virtual camera to the camera on the same object. It runs late in the frame, after the objects to
// follow have moved.
class CameraBrain : public Component {
 public:
  Setting<float> blendSeconds{this, "blendSeconds", 2};

  VirtualCamera* Live() const { return live.Get(); }
  bool IsBlending() const { return blend < 1; }

  // Emitted when another virtual camera becomes active; the previous one may be null.
  struct Activation {
    Weak<VirtualCamera> now, before;
  };
  rx::Observable<Activation> ObserveActivated() const { return activated.Observe(); }

  // Overrides all priorities until reset with null, without blending: for the shots of timelines.
  void SetShot(VirtualCamera* camera) { shot = camera; }
  VirtualCamera* Shot() const { return shot.Get(); }

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  struct View {
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    float fieldOfView = 60;
  };

  void Move();
  VirtualCamera* Choose() const;

  Weak<VirtualCamera> live, shot;
  bool inShot = false;
  View shown, from;
  float blend = 1;  // progress of the blending, 0 to 1
  rx::Subject<Activation> activated;
  rx::Disposable frames;
};

}  // namespace engine
