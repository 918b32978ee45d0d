// How a layout describes an animation: which tween to build, and of what. It is data: copies are independent and share
// only targets and presets.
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
    AnimationComponent,         // animations that stand in the layout
    Preset,                     // presets for one target
    PresetWithMultipleTargets,  // each target with its own
  };
  struct SettingsOfPreset {
    TweenTarget target = {};  // if the caller names none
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

  // New tweens each time; presets add new animations to the owner.
  ITweenPtr Build(engine::SceneObject* owner, engine::Component* target) const override;

 private:
  // Says which fields are given and keeps the others: a style brings its tweens and leaves the targets.
  friend void ReadValue(const engine::Layout& layout, SerializableTweenBuilder& builder);

  Mode mode = Mode::Disabled;
  std::vector<TweenTarget> animations;
  SettingsOfPreset preset;
  std::vector<SettingsOfPreset> contents;
};

// {"animations": ["pulse"]}, {"presets": […], "target": "frame"} or {"contents": [{"presets": […], "target": "left"},
// …]}
void ReadValue(const engine::Layout& layout, SerializableTweenBuilder& builder);
void ReadValue(const engine::Layout& layout, SerializableTweenBuilder::SettingsOfPreset& preset);

}  // namespace ui
