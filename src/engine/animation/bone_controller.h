// Adjusts an animated skeleton after the frame's animations: turns the head towards a target, and lets things that hang
// from a bone swing.

#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace engine {

struct BoneMotor {
  bool enabled = true;
};

struct LookAtMotor : BoneMotor {
  glm::vec3 target{0};  // the head's own position means straight ahead
  float weight = 1;
  bool inFixedSteps = true;
};

class BoneController : public Component {
 public:
  std::vector<LookAtMotor> lookAtMotors = std::vector<LookAtMotor>(1);
  // Without effect, as models stand on level ground.
  std::vector<BoneMotor> footGroundMotors = std::vector<BoneMotor>(2);
  std::vector<BoneMotor> chainDragMotors;  // one for each of `chains`

 private:
  // A bone and its rotation by the animation. A bone that no animation has moved in this frame still has the last
  // correction.
  struct Bone {
    Weak<SceneObject> object;
    glm::quat animated{1, 0, 0, 0}, corrected{0, 0, 0, 0};

    glm::quat Animated();
    void Correct(const glm::quat& rotation);
  };
  // The free end of something that hangs from a bone.
  struct Chain : Bone {
    glm::vec3 end{0}, velocity{0};
    bool isHanging = false;
  };

  void Created() override;
  void Started() override;
  void LateUpdate() override;
  void TurnHead(float seconds);
  void Swing(Chain& chain, bool isEnabled, float seconds) const;

  Setting<std::string> head{this, "head"};  // bone names
  Setting<std::vector<std::string>> chains{this, "chains"};

  Bone neck;
  glm::vec3 look{0};  // the head's current turn in degrees
  std::vector<Chain> hanging;
};

}  // namespace engine
