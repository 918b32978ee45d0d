// Framings that the main camera takes over by their priority, blending from one to the next.

#pragma once

#include <optional>

#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"

namespace engine {

// How a camera trembles.
struct NoiseProfile {
  float amplitude = 0.1f;  // in the world's units
  float frequency = 10;    // swings a second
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
  Weak<SceneObject> follow;  // it stands where that stands
  Weak<SceneObject> lookAt;  // and looks there
  std::optional<CameraNoise> noise;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend class CameraBrain;
  void Aim();
  uint64_t turn = 0;  // among equal ones the latest wins
};

// Stands beside the camera that it moves. It does so late in the frame, after all followers.
class CameraBrain : public Component {
 public:
  Setting<float> blendSeconds{this, "blendSeconds", 2};

  VirtualCamera* Live() const { return live.Get(); }
  bool IsBlending() const { return blend < 1; }

  // Whenever another one becomes live; the old one may be none.
  struct Activation {
    Weak<VirtualCamera> now, before;
  };
  rx::Observable<Activation> ObserveActivated() const { return activated.Observe(); }

  // Comes before all priorities until it is none again, and cuts instead of blending: for the shots of timelines.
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
  float blend = 1;  // how much of it has happened
  rx::Subject<Activation> activated;
  rx::Disposable frames;
};

}  // namespace engine
