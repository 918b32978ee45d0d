// Shows the expression that a model's animation asks for, and blinks where it asks for none. The animation writes the
// eye and mouth pattern into the x and y of the model's child "face_UV"; any other number than 0 to 3 asks for none.

#pragma once

#include "engine/scene/scene_object.h"
#include "figures/presets/avatar_presets.h"

namespace figures {

class MeshRendererController;

class FaceController : public engine::Component {
 public:
  void Setup(engine::SceneObject* model, MeshRendererController* controller);
  // By their places in AvatarFacialAnimationPatterns; one that isn't there changes nothing.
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
