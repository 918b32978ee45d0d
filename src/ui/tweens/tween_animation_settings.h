// An animation designed once: what changes, how far, how long. As a preset many objects share it.

#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/values/color.h"
#include "engine/values/rect.h"

namespace ui {

enum class AnimationKind {
  None = 0,
  Move,  // widgets by their anchored position, others in the world
  LocalMove,
  Rotate,
  LocalRotate,
  Scale,
  Color,
  Fade,
  Text,
  PunchPosition,
  PunchRotation,
  PunchScale,
  ShakePosition,
  ShakeRotation,
  ShakeScale,
  CameraAspect,
  CameraBackgroundColor,
  CameraFieldOfView,
  CameraOrthoSize,
  CameraPixelRect,
  CameraRect,
  UIWidthHeight,
};

enum class TargetKind {
  Unset = 0,
  Camera,
  CanvasGroup,
  Image,
  Light,
  RectTransform,
  Renderer,
  SpriteRenderer,
  Rigidbody,
  Rigidbody2D,
  Text,
  Transform,
  ToolkitSprite,
  ToolkitText,
  WorldText,
  UIText,
};

enum class RotationMode {
  Fast = 0,  // the short way round
  FastBeyond360,
  WorldAxisAdd,  // these turn further by the end value
  LocalAxisAdd,
};

// What stands for the letters that are still to come.
enum class ScrambleMode { None = 0, All, Uppercase, Lowercase, Numerals, Custom };

using EventList = std::vector<std::function<void()>>;

struct TweenAnimationSettings {
  engine::UpdateKind updateType = engine::UpdateKind::Normal;
  EventList onRewind, onTweenCreated, onStepComplete, onUpdate, onPlay, onStart, onComplete;
  bool hasOnTweenCreated = false, hasOnComplete = false, hasOnStepComplete = false, hasOnUpdate = false;
  bool hasOnRewind = false, hasOnPlay = false, hasOnStart = false;
  bool isSpeedBased = false;  // `duration` is how far it gets in a second
  bool targetIsSelf = false;
  engine::Weak<engine::SceneObject> targetGO;
  bool tweenTargetIsTargetGO = false;
  float delay = 0;
  float duration = 0;  // of one loop
  engine::Ease easeType = engine::Ease::Unset;
  engine::Curve easeCurve;
  engine::LoopKind loopType = engine::LoopKind::Restart;
  int loops = 0;
  std::string id;
  bool isRelative = false;           // the end value is counted from the start
  bool isFrom = false;               // it runs from the end value to where things are
  bool isIndependentUpdate = false;  // of the game's time scale
  bool autoKill = false;
  bool isActive = false;
  bool isValid = false;
  engine::Weak<engine::Component> target;
  AnimationKind animationType = AnimationKind::None;
  TargetKind targetType = TargetKind::Unset;
  TargetKind forcedTargetType = TargetKind::Unset;
  bool autoPlay = true;
  bool useTargetAsV3 = false;  // it ends where `endValueTransform` is
  float endValueFloat = 0;
  glm::vec3 endValueV3{0};
  glm::vec2 endValueV2{0};
  engine::Color endValueColor = engine::kClear;
  std::string endValueString;
  engine::Rect endValueRect;
  engine::Weak<engine::SceneObject> endValueTransform;
  bool optionalBool0 = false;  // Scale, UIWidthHeight: all sides by `endValueFloat`
  float optionalFloat0 = 0;    // Punch: elasticity, Shake: randomness
  int optionalInt0 = 0;        // Punch, Shake: vibrato
  RotationMode optionalRotationMode = RotationMode::Fast;
  ScrambleMode optionalScrambleMode = ScrambleMode::None;
  std::string optionalString;  // the letters of a custom scramble
};
using TweenPreset = std::shared_ptr<const TweenAnimationSettings>;

// {"animationType": "Fade", "isFrom": true, "duration": 0.3, "easeType": "OutQuad"}: the fields by their names, except
// events and references.
void ReadValue(const engine::Layout& layout, TweenAnimationSettings& settings);
// The same, or the path of a resource that says it: "Tweens/PopIn". None, and an error in the log, if there is none.
void ReadValue(const engine::Layout& layout, TweenPreset& preset);

}  // namespace ui
