// Poses the party for the closing shot of a victory or a defeat.

#pragma once

#include "features/battle/characters/character_supplier.h"

namespace engine {
class CameraBrain;
class Transform;
}  // namespace engine

namespace battle {

class DirectionController;

struct BattleResultController {
  // `allies` are in the order of their stands.
  void Play(bool isWin, const engine::Transform& base, const std::vector<ControllerPtr>& allies,
            const std::vector<ControllerPtr>& gimicks) const;

  DirectionController& directedCamera;
  engine::CameraBrain& brain;
};

}  // namespace battle
