/*
 * Reads the description of an animation and builds tweens from it. ReadValue picks the mode from
 * the layout's keys, and Build follows it: it adapts existing animation components or adds tweens
 * from presets. A disabled builder gives the shared FakeTween.
 */
#include "ui/tweens/serializable_tween_builder.h"

#include "ui/tweens/tween_animation.h"
#include "ui/tweens/tween_composer.h"

namespace ui {
namespace {

using engine::Component;
using engine::SceneObject;

ITweenPtr BuildPreset(SceneObject* owner, Component* target, const SerializableTweenBuilder::SettingsOfPreset& preset) {
  // The caller's target wins. With several targets, it therefore replaces the target of each
  // entry.
  if (!target) target = preset.target.Find(owner);
  std::vector<ITweenPtr> tweens;
  for (const auto& each : preset.presets) tweens.push_back(AddTweenByPreset(owner, target, each));
  // A single tween is returned as it is; none or several are wrapped in a composer.
  return tweens.size() == 1 ? tweens.front() : std::make_shared<TweenComposer>(std::move(tweens));
}

TweenAnimation* FindAnimation(const TweenTarget& where, SceneObject* owner) {
  // Without an owner there is nothing to search by name, and the cast turns a missing part into
  // null.
  if (where.part || !owner) return dynamic_cast<TweenAnimation*>(where.part.Get());
  SceneObject* const object = owner->FindRecursively(where.name);
  return object ? object->Get<TweenAnimation>() : nullptr;
}

}  // namespace

ITweenPtr SerializableTweenBuilder::Build(SceneObject* owner, Component* target) const {
  std::vector<ITweenPtr> tweens;
  switch (mode) {
    case Mode::Disabled:
      return FakeTween::Instance();
    case Mode::AnimationComponent:
      for (const auto& animation : animations) tweens.push_back(AdaptTween(FindAnimation(animation, owner)));
      return std::make_shared<TweenComposer>(std::move(tweens));
    case Mode::Preset:
      return BuildPreset(owner, target, preset);
    case Mode::PresetWithMultipleTargets:
      for (const auto& each : contents) tweens.push_back(BuildPreset(owner, target, each));
      return std::make_shared<TweenComposer>(std::move(tweens));
  }
  return FakeTween::Instance();
}

void ReadValue(const engine::Layout& layout, SerializableTweenBuilder::SettingsOfPreset& preset) {
  if (const auto presets = layout["presets"]) presets.Read(preset.presets);
  if (const auto target = layout["target"]) target.Read(preset.target);
}

void ReadValue(const engine::Layout& layout, SerializableTweenBuilder& builder) {
  using Mode = SerializableTweenBuilder::Mode;
  // If several keys are present, animations wins over contents, and contents over presets.
  const auto animations = layout["animations"], contents = layout["contents"];
  if (animations) {
    builder.mode = Mode::AnimationComponent;
    animations.Read(builder.animations);
  } else if (contents) {
    builder.mode = Mode::PresetWithMultipleTargets;
    contents.Read(builder.contents);
  } else {
    builder.mode = layout["presets"] ? Mode::Preset : Mode::Disabled;
    // Fields that are not given keep their value: presets alone replace the presets but leave an
    // earlier target.
    layout.Read(builder.preset);
  }
}

}  // namespace ui
