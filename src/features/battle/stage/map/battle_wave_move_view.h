// The way between two battle areas, with obstacles that are active only while the allies walk. A way from an area to
// itself also has the points where the allies leave and enter. Points are local positions by ally slot.

#pragma once

#include "engine/geometry/navigation.h"
#include "engine/scene/component.h"
#include "features/battle/stage/map/battle_wave_position_view.h"

namespace battle {

class BattleWaveMoveView : public engine::Component {
 public:
  // Areas count from 1 here.
  bool IsWavePositions(int before, int after) const {
    return beforePosition.Get() == before && position.Get() == after;
  }
  void SetObstacles(bool value) {
    for (const auto obstacle : obstacles) obstacle->SetEnabled(value);
  }
  StageMarker GetStartPosition(int slot) const { return MarkerAt(startPositions, slot); }
  StageMarker GetEndPosition(int slot) const { return MarkerAt(endPositions, slot); }

 private:
  using Points = std::vector<glm::vec3>;
  StageMarker MarkerAt(const Points& points, int slot) const {
    const engine::Transform& way = Object().Transform();
    return {way.TransformPoint(engine::At(points, slot)), way.Rotation()};
  }
  void Created() override { SetObstacles(false); }

  engine::Setting<int> beforePosition{this, "beforePosition"}, position{this, "position"};
  engine::RefList<engine::NavObstacle> obstacles{this, "obstacles", 0};
  engine::Setting<Points> startPositions{this, "startPositions"}, endPositions{this, "endPositions"};
};

}  // namespace battle
