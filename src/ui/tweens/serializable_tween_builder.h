// The description of an animation in a layout: the tweens to build and their targets. Copies are independent and share
// only targets and presets:
//
//   "animationForEnter": {"presets": ["Tweens/PopIn"], "target": "frame"}

#pragma once

#include <vector>

#include "ui/tweens/i_tween.h"
#include "ui/tweens/tween_animation_settings.h"
#include "ui/tweens/tween_target.h"

namespace ui {

class SerializableTweenBuilder : public ITweenBuilder {
 public:
  enum class Mode {
    Disabled = 0,
    AnimationComponent,         // animation components in the layout
    Preset,                     // presets for a single target
    PresetWithMultipleTargets,  // several targets with their own presets
  };
  struct SettingsOfPreset {
    TweenTarget target = {};  // used if the caller names no target
    std::vector<TweenPreset> presets = {};
  };

  SerializableTweenBuilder() = default;
  explicit SerializableTweenBuilder(std::vector<TweenTarget> animations)
      : mode(Mode::AnimationComponent), animations(std::move(animations)) {}
  explicit SerializableTweenBuilder(SettingsOfPreset preset) : mode(Mode::Preset), preset(std::move(preset)) {}
  explicit SerializableTweenBuilder(std::vector<SettingsOfPreset> contents)
      : mode(Mode::PresetWithMultipleTargets), contents(std::move(contents)) {}

  Mode GetMode() const { return mode; }
  const SettingsOfPreset& Preset() const { return preset; }

  // Returns new tweens each time. Presets add new animation components to the owner.
  ITweenPtr Build(engine::SceneObject* owner, engine::Component* target) const override;

 private:
  // Sets only the given fields, so that a style can define the tweens and keep the targets.
  friend void ReadValue(const engine::Layout& layout, SerializableTweenBuilder& builder);

  Mode mode = Mode::Disabled;
  std::vector<TweenTarget> animations;
  SettingsOfPreset preset;
  std::vector<SettingsOfPreset> contents;
};

// Reads {"animations": ["pulse"]}, {"presets": […], "target": "frame"} or {"contents": [{"presets": […], "target":
// "left"}, …]}.
void ReadValue(const engine::Layout& layout, SerializableTweenBuilder& builder);
void ReadValue(const engine::Layout& layout, SerializableTweenBuilder::SettingsOfPreset& preset);

}  // namespace ui
