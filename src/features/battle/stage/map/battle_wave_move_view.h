// The way between two battle areas: obstacles that count only while the allies walk it.

#pragma once

#include "engine/geometry/navigation.h"
#include "engine/scene/component.h"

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

 private:
  void Created() override { SetObstacles(false); }

  engine::Setting<int> beforePosition{this, "beforePosition"}, position{this, "position"};
  engine::RefList<engine::NavObstacle> obstacles{this, "obstacles", 0};
};

}  // namespace battle
