// Places the party for the closing shot after a victory or defeat.

#pragma once

#include "features/battle/characters/character_supplier.h"

namespace engine {
class CameraBrain;
class Transform;
}  // namespace engine

namespace battle {

class DirectionController;

struct BattleResultController {
  // `allies` are sorted by their places in the shot.
  void Play(bool isWin, const engine::Transform& base, const std::vector<ControllerPtr>& allies,
            const std::vector<ControllerPtr>& gimicks) const;

  DirectionController& directedCamera;
  engine::CameraBrain& brain;
};

}  // namespace battle
