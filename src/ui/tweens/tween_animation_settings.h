// The settings of an animation, such as its type, end value and duration. As a preset, many objects can share them.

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
  Move,  // changes the anchored position of widgets, and the world position of other objects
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
  Fast = 0,  // rotates by the shortest way
  FastBeyond360,
  WorldAxisAdd,  // these modes rotate further by the end value
  LocalAxisAdd,
};

// The random letters that replace the part of a text that isn't shown yet.
enum class ScrambleMode { None = 0, All, Uppercase, Lowercase, Numerals, Custom };

using EventList = std::vector<std::function<void()>>;

struct TweenAnimationSettings {
  engine::UpdateKind updateType = engine::UpdateKind::Normal;
  EventList onRewind, onTweenCreated, onStepComplete, onUpdate, onPlay, onStart, onComplete;
  bool hasOnTweenCreated = false, hasOnComplete = false, hasOnStepComplete = false, hasOnUpdate = false;
  bool hasOnRewind = false, hasOnPlay = false, hasOnStart = false;
  bool isSpeedBased = false;  // `duration` is the change in a second
  bool targetIsSelf = false;
  engine::Weak<engine::SceneObject> targetGO;
  bool tweenTargetIsTargetGO = false;
  float delay = 0;
  float duration = 0;  // duration of one loop
  engine::Ease easeType = engine::Ease::Unset;
  engine::Curve easeCurve;
  engine::LoopKind loopType = engine::LoopKind::Restart;
  int loops = 0;
  std::string id;
  bool isRelative = false;           // the end value is relative to the start value
  bool isFrom = false;               // plays from the end value to the current one
  bool isIndependentUpdate = false;  // ignores the game's time scale
  bool autoKill = false;
  bool isActive = false;
  bool isValid = false;
  engine::Weak<engine::Component> target;
  AnimationKind animationType = AnimationKind::None;
  TargetKind targetType = TargetKind::Unset;
  TargetKind forcedTargetType = TargetKind::Unset;
  bool autoPlay = true;
  bool useTargetAsV3 = false;  // ends at the position of `endValueTransform`
  float endValueFloat = 0;
  glm::vec3 endValueV3{0};
  glm::vec2 endValueV2{0};
  engine::Color endValueColor = engine::kClear;
  std::string endValueString;
  engine::Rect endValueRect;
  engine::Weak<engine::SceneObject> endValueTransform;
  bool optionalBool0 = false;  // for Scale and UIWidthHeight: applies `endValueFloat` to all axes
  float optionalFloat0 = 0;    // for Punch: elasticity; for Shake: randomness
  int optionalInt0 = 0;        // for Punch and Shake: vibrato
  RotationMode optionalRotationMode = RotationMode::Fast;
  ScrambleMode optionalScrambleMode = ScrambleMode::None;
  std::string optionalString;  // letters for ScrambleMode::Custom
};
using TweenPreset = std::shared_ptr<const TweenAnimationSettings>;

// Reads the fields by their names, except for events and references: {"animationType": "Fade", "isFrom": true,
// "duration": 0.3, "easeType": "OutQuad"}.
void ReadValue(const engine::Layout& layout, TweenAnimationSettings& settings);
// Reads the same settings, or the path of a resource with them: "Tweens/PopIn". Null, with a logged error, if the
// resource is missing.
void ReadValue(const engine::Layout& layout, TweenPreset& preset);

}  // namespace ui
