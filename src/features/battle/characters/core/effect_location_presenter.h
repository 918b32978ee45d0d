// The attach points of a deck. They follow those of the active model, so that attached effects survive a switch.

#pragma once

#include "engine/scene/weak.h"
#include "figures/models/character_effect_location.h"

namespace battle {

class EffectLocationPresenter {
 public:
  explicit EffectLocationPresenter(int16_t deckId);
  ~EffectLocationPresenter() { Dispose(); }

  figures::CharacterEffectLocation& ModelLocator() const { return *anchors; }
  void SwitchTo(figures::CharacterEffectLocation& model);
  // `fromHome` is the distance from the character's place. The points stay within 30 units of that place, so that
  // effects remain visible if an action moves the character far away.
  void Follow(const glm::vec3& fromHome);
  void Dispose();  // attached effects stay where they are

 private:
  engine::Weak<figures::CharacterEffectLocation> anchors, followed;
};

}  // namespace battle
