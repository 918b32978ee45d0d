// The way between two battle areas: obstacles that count only while the allies walk it, and the ends of a looping move.

#pragma once

#include "engine/geometry/navigation.h"
#include "features/battle/stage/map/battle_wave_position_view.h"

namespace battle {

class BattleWaveMoveView : public engine::Component {
 public:
  // Areas count from 1 here.
  bool IsWavePositions(int before, int after) const {
    return beforePosition.Get() == before && position.Get() == after;
  }
  void SetObstacles(bool value);
  // By the ally's slot; any other is an ArgumentOutOfRange.
  StageMarker GetStartPosition(int slot) const { return MarkerOf(startPositions, slot); }
  StageMarker GetEndPosition(int slot) const { return MarkerOf(endPositions, slot); }

 private:
  void Created() override { SetObstacles(false); }
  StageMarker MarkerOf(const std::vector<glm::vec3>& points, int slot) const;

  engine::Setting<int> beforePosition{this, "beforePosition"}, position{this, "position"};
  engine::RefList<engine::NavObstacle> obstacles{this, "obstacles", 0};
  engine::Setting<std::vector<glm::vec3>> startPositions{this, "startPositions"}, endPositions{this, "endPositions"};
};

}  // namespace battle
