// Plays the effects of the war field. Those that last follow from the model; the others are asked for when something
// happens.

#pragma once

#include <deque>

#include "features/gvg/field/rules/field_effects.h"
#include "figures/effects/playing_effect_controller.h"

namespace gvg {

class GvGEffectController : public engine::Component {
 public:
  // Wait for them with Effect::WaitLoad. The field is shown without the ones that can't be had.
  static void LoadRequest();

  // Once, and only if that place is on the screen.
  void PlayEffect(const char* name, int trigger, const glm::vec3& position, float scale = 1) const;
  // At a building, in its size.
  void PlayEffect(const char* name, int trigger, const Facility& facility) const;
  // Until its stop trigger is requested. Null if it can't be played.
  figures::PlayingEffectPtr PlayDashEffect(engine::SceneObject& hip, engine::SceneObject& root, bool isPlayer);

 private:
  void LateUpdate() override;
  void Show(const LastingEffect& effect);

  std::map<LastingEffect::Key, figures::PlayingEffectPtr> lasting;
  std::deque<figures::PlayingEffectPtr> dashes;  // of the other players, the oldest first
};

}  // namespace gvg
