// Shows a model's facial expression, and lets it blink when its animation sets none. The animation writes the numbers
// of the eye and mouth pattern to x and y of the child "face_UV"; numbers outside 0 to 3 mean no expression.

#pragma once

#include "engine/scene/scene_object.h"
#include "figures/presets/avatar_presets.h"

namespace figures {

class MeshRendererController;

class FaceController : public engine::Component {
 public:
  void Setup(engine::SceneObject* model, MeshRendererController* controller);
  // Selects patterns by their index in AvatarFacialAnimationPatterns; an invalid index has no effect.
  void SetAutomaticPatterns(int eyes, int mouth);
  void SetTimeScale(float scale) { timeScale = scale; }

  bool alwaysIgnoreMotion = false;

 private:
  struct AutomaticPattern {
    const AvatarFacialAnimationPattern* pattern = nullptr;
    bool isRunning = false, isNormal = true;
    float waitTime = 0;

    int Advance(float seconds);
    void ChooseWaitTime();
  };

  void LateUpdate() override;
  int Choose(float animated, AutomaticPattern& automatic) const;

  engine::Weak<MeshRendererController> renderers;
  engine::Weak<engine::SceneObject> faceUV;
  AutomaticPattern eyes, mouth;
  float timeScale = 1;
};

}  // namespace figures
