/*
 * Turns the local positions authored for a battle area into world places for characters. A pointer
 * to member selects one of three ally pattern sets and allyPattern picks a pattern inside it, so
 * the setters have to run before the getters that depend on them. The enemy pattern follows from
 * the wave's enemy count instead. Pattern and slot lookups use the checked At, and the results
 * pass through MarkerAt, which applies the area's transform.
 */
#include "features/battle/stage/map/battle_wave_position_view.h"

#include "engine/checked.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"

namespace battle {

using engine::At;

glm::vec3 StageMarker::Angles() const { return engine::AnglesOf(rotation); }

// Unlike the monster variant below, this leaves allyPattern alone, so a number chosen earlier then
// indexes the new set.
void BattleWavePositionView::SetCurrentAllyPositionPatterns(bool isAlly8) {
  if (isAlly8 && ally8PositionPatterns->empty()) {
    engine::LogError(" There is not enough battle area to the 8 ally battle ");
    return;
  }
  currentAllyPositionPatterns =
      isAlly8 ? &BattleWavePositionView::ally8PositionPatterns : &BattleWavePositionView::allyPositionPatterns;
}

bool BattleWavePositionView::SetCurrentAllyGvgMonsterPositionPatterns() {
  if (allyMonsterPositionPatterns->empty()) {
    engine::LogError(" There is not enough battle area to the  ally monster battle ");
    return false;
  }
  currentAllyPositionPatterns = &BattleWavePositionView::allyMonsterPositionPatterns;
  // The number used for the former set may not exist in this one, but pattern 0 does, because the
  // list isn't empty.
  allyPattern = 0;
  return true;
}

StageMarker BattleWavePositionView::GetAllyMarker(int slot) const {
  return MarkerAt(At(At(AllyPatterns(), allyPattern), slot));
}

StageMarker BattleWavePositionView::GetEnemyMarker(int index) const {
  // The index is a place in the wave, not a slot: with three enemies and a patternList of {2, 0,
  // 1}, index 0 gives slot 2 of pattern 1.
  return {GetEnemyPosition(EnemyPattern(), At(enemyPositionData.patternList, index)),
          Object().Transform().Rotation() * engine::RotationFromAngles({0, 180, 0})};
}

StageMarker BattleWavePositionView::GetGimmickMarker(int pattern, int index) const {
  return MarkerAt(At(At(gimickPositionPatterns.Get(), pattern), index));
}

glm::vec3 BattleWavePositionView::GetEnemyPosition(int pattern, int slot) const {
  const glm::vec3 authored = At(At(enemyPositionPatterns.Get(), pattern), slot);
  // The distance is added before the transform, so it shifts enemies along the area's own z axis,
  // however the area is turned.
  return MarkerAt(authored + glm::vec3(0, 0, enemyPositionData.distance)).position;
}

std::vector<glm::vec3> BattleWavePositionView::GetPositions(bool isAlly) const {
  if (isAlly) return ToWorld(At(AllyPatterns(), allyPattern));
  return ToWorld(At(enemyPositionPatterns.Get(), EnemyPattern()), enemyPositionData.distance);
}

std::vector<glm::vec3> BattleWavePositionView::GetAllyMeleePositions() const { return ToWorld(allyMeleePositions); }

const figures::BattleEntryCameraData* BattleWavePositionView::GetBattleEntryCameraData() const {
  return battleEntryCameraData->fov > 0 ? &battleEntryCameraData.Get() : nullptr;
}

StageMarker BattleWavePositionView::MarkerAt(const glm::vec3& local) const {
  const engine::Transform& area = Object().Transform();
  return {area.TransformPoint(local), area.Rotation()};
}

std::vector<glm::vec3> BattleWavePositionView::ToWorld(CharacterPositions points, float depth) const {
  // The points were passed by value, so the authored list keeps its local positions.
  for (glm::vec3& point : points) point = MarkerAt(point + glm::vec3(0, 0, depth)).position;
  return points;
}

}  // namespace battle
