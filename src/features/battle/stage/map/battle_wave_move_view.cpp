#include "features/battle/stage/map/battle_wave_move_view.h"

#include "engine/checked.h"
#include "engine/scene/scene_object.h"

namespace battle {

void BattleWaveMoveView::SetObstacles(bool value) {
  for (const auto obstacle : obstacles) obstacle->SetEnabled(value);
}

StageMarker BattleWaveMoveView::MarkerOf(const std::vector<glm::vec3>& points, int slot) const {
  const engine::Transform& way = Object().Transform();
  return {way.TransformPoint(engine::At(points, slot)), way.Rotation()};
}

}  // namespace battle
