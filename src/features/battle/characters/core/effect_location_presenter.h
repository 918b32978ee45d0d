// A deck's own attach points. They follow those of its active model, so effects on them outlast a switch.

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
  // `fromHome` is how far the character has strayed. The points keep within 30 units of its place, so that effects on
  // a character whose action flies it away stay in view.
  void Follow(const glm::vec3& fromHome);
  void Dispose();  // effects that are attached stay where they are

 private:
  engine::Weak<figures::CharacterEffectLocation> anchors, followed;
};

}  // namespace battle
