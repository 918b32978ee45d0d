// Plays the effects of the war field. Lasting effects follow from the state of the war; the others are played when an
// event happens.

#pragma once

#include <deque>

#include "features/gvg/field/rules/field_effects.h"
#include "figures/effects/playing_effect_controller.h"

namespace gvg {

class GvGEffectController : public engine::Component {
 public:
  // Starts loading; wait with Effect::WaitLoad. Effects that fail to load are left out.
  static void LoadRequest();

  // Plays an effect once if the position is on the screen.
  void PlayEffect(const char* name, int trigger, const glm::vec3& position, float scale = 1) const;
  // Plays an effect at a building, scaled to its size.
  void PlayEffect(const char* name, int trigger, const Facility& facility) const;
  // Plays until the stop trigger is requested. Null if the effect can't be played.
  figures::PlayingEffectPtr PlayDashEffect(engine::SceneObject& hip, engine::SceneObject& root, bool isPlayer);

 private:
  void LateUpdate() override;
  void Show(const LastingEffect& effect);

  std::map<LastingEffect::Key, figures::PlayingEffectPtr> lasting;
  std::deque<figures::PlayingEffectPtr> dashes;  // dash effects of the other players, the oldest first
};

}  // namespace gvg
