// Lies behind the battle screen's views, and turns a tap on a model into that character's `touched` event.

#pragma once

#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace battle {

class BattleCharacterController;

class CharacterTapArea : public engine::Component, public engine::PointerClickHandler {
 public:
  static CharacterTapArea& Of(engine::SceneObject& screen);  // made at the first call
  void Add(std::weak_ptr<BattleCharacterController> character);

 private:
  void OnPointerClick(engine::PointerEvent& event) override;

  std::vector<std::weak_ptr<BattleCharacterController>> characters;
};

}  // namespace battle
