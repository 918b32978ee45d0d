// A touch area behind the views of the battle screen. A tap on a model fires the `touched` event of its character.

#pragma once

#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace battle {

class BattleCharacterController;

class CharacterTapArea : public engine::Component, public engine::PointerClickHandler {
 public:
  static CharacterTapArea& Of(engine::SceneObject& screen);  // creates the area in the first call
  void Add(std::weak_ptr<BattleCharacterController> character);

 private:
  void OnPointerClick(engine::PointerEvent& event) override;

  std::vector<std::weak_ptr<BattleCharacterController>> characters;
};

}  // namespace battle
