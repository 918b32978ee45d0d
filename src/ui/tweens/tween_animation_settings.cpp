#include "ui/tweens/tween_animation_settings.h"

#include "engine/io/resources.h"
#include "engine/log.h"
#include "engine/ui/layout_values.h"

namespace ui {

void ReadValue(const engine::Layout& layout, TweenAnimationSettings& s) {
  const auto read = [&layout](const char* name, auto& value) {
    if (const engine::Layout given = layout[name]) given.Read(value);
  };
  // Animations in a layout are active by default.
  s.isActive = s.isValid = s.targetIsSelf = true;
  read("updateType", s.updateType);
  read("isSpeedBased", s.isSpeedBased);
  read("delay", s.delay);
  read("duration", s.duration);
  read("easeType", s.easeType);
  read("easeCurve", s.easeCurve);
  read("loopType", s.loopType);
  read("loops", s.loops);
  read("id", s.id);
  read("isRelative", s.isRelative);
  read("isFrom", s.isFrom);
  read("isIndependentUpdate", s.isIndependentUpdate);
  read("autoKill", s.autoKill);
  read("isActive", s.isActive);
  read("animationType", s.animationType);
  read("targetType", s.targetType);
  read("forcedTargetType", s.forcedTargetType);
  read("autoPlay", s.autoPlay);
  read("endValueFloat", s.endValueFloat);
  read("endValueV3", s.endValueV3);
  read("endValueV2", s.endValueV2);
  read("endValueColor", s.endValueColor);
  read("endValueString", s.endValueString);
  read("endValueRect", s.endValueRect);
  read("optionalBool0", s.optionalBool0);
  read("optionalFloat0", s.optionalFloat0);
  read("optionalInt0", s.optionalInt0);
  read("optionalRotationMode", s.optionalRotationMode);
  read("optionalScrambleMode", s.optionalScrambleMode);
  read("optionalString", s.optionalString);
}

void ReadValue(const engine::Layout& layout, TweenPreset& preset) {
  engine::Layout given = layout;
  if (layout.Names().empty()) {
    const auto asset = engine::LoadResource(layout.Text());
    if (!asset) {
      engine::LogError("There is no tween preset " + layout.Text() + ".");
      preset = nullptr;
      return;
    }
    given = engine::Layout::Parse(asset->content);
  }
  const auto settings = std::make_shared<TweenAnimationSettings>();
  given.Read(*settings);
  preset = settings;
}

}  // namespace ui
