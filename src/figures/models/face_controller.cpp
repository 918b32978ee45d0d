/*
 * Decides in each frame which eye and mouth pattern a model shows. LateUpdate reads the numbers
 * that the animation left in "face_UV", and Choose either takes them or lets an AutomaticPattern
 * alternate between its normal and closed state. Eyes and mouth have separate timers, and nothing
 * happens until Setup has supplied the renderers.
 */
#include "figures/models/face_controller.h"

#include "app/settings/graphics_settings.h"
#include "engine/loop/frame_loop.h"
#include "engine/random/random.h"
#include "engine/values/rounding.h"
#include "figures/models/mesh_renderer_controller.h"

namespace figures {

void FaceController::Setup(engine::SceneObject* model, MeshRendererController* controller) {
  renderers = controller;
  if (model) faceUV = model->Child("face_UV");
}

void FaceController::SetAutomaticPatterns(int eyeIndex, int mouthIndex) {
  const auto pick = [](AutomaticPattern& automatic, const auto& patterns, int index) {
    // Assigning the whole struct also resets isRunning, so the new pattern begins in its normal
    // state with a new wait time.
    if (index >= 0 && index < std::ssize(patterns)) automatic = {&patterns[static_cast<size_t>(index)]};
  };
  pick(eyes, AvatarFacialAnimationPatterns::Instance().eyePatterns, eyeIndex);
  pick(mouth, AvatarFacialAnimationPatterns::Instance().mouthPatterns, mouthIndex);
}

void FaceController::LateUpdate() {
  if (!renderers) return;
  // Without the node, -1 serves as an invalid number and leads to the automatic patterns.
  const glm::vec3 animated = faceUV ? faceUV->Transform().LocalPosition() : glm::vec3(-1);
  const int eyePattern = Choose(animated.x, eyes);
  renderers->ChangeExpression(eyePattern, Choose(animated.y, mouth));
}

int FaceController::Choose(float animated, AutomaticPattern& automatic) const {
  const int asked = engine::TruncateTo<int>(engine::RoundHalfEven(animated));
  const bool isValid = asked >= 0 && asked < MeshRendererController::kExpressionCount;
  // If the graphics tier disables facial animation, a valid number is used even with
  // alwaysIgnoreMotion, and an invalid one becomes 0.
  if ((!isValid || alwaysIgnoreMotion) && app::GraphicsSettings::Tier().enableFacialAnimation)
    return automatic.Advance(static_cast<float>(engine::FrameLoop::Current().Time().delta) * timeScale);
  // Makes the next Advance start over instead of resuming an old wait.
  automatic.isRunning = false;
  return isValid ? asked : 0;
}

int FaceController::AutomaticPattern::Advance(float seconds) {
  if (!pattern) return 0;
  if (!std::exchange(isRunning, true)) {
    isNormal = true;
    ChooseWaitTime();
  }
  waitTime -= seconds;
  // Changes state at most once per call; time beyond the wait is dropped.
  if (waitTime <= 0) {
    isNormal = !isNormal;
    ChooseWaitTime();
  }
  return isNormal ? pattern->normalAnimationPattern : pattern->closedAnimationPattern;
}

void FaceController::AutomaticPattern::ChooseWaitTime() {
  waitTime = isNormal ? engine::SharedRandom().Range(pattern->randomWaitTimeLow, pattern->randomWaitTimeHigh)
                      : pattern->closedAnimationPlayTime;
}

}  // namespace figures
