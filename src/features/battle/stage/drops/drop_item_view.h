// A treasure box that rises from a dead enemy and fades out.

#pragma once

#include "engine/graphics/renderer.h"
#include "features/battle/characters/character_events.h"
#include "figures/effects/playing_effect_controller.h"

namespace battle {

class DropItemView : public engine::Component {
 public:
  void Play(BoxColor color, const glm::vec3& start, float height);
  void Advance(float dt, float slowRate);
  bool IsOver() const;

  float overRate = 1;  // the speed, which is above 1 while other boxes are waiting

 private:
  engine::Ref<engine::MeshRenderer> itemRenderer{this, "itemRenderer"};

  glm::vec3 startPos{0};
  float time = 0, height = 1;
  figures::PlayingEffectPtr effect;
};

}  // namespace battle
