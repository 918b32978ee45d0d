#include "features/battle/stage/map/battle_stage_map_view.h"

#include <numeric>

#include "engine/checked.h"
#include "engine/errors.h"
#include "engine/text/format.h"

namespace battle {

glm::vec3 MeanOf(const std::vector<glm::vec3>& points) {
  if (points.empty()) return glm::vec3(0);
  return std::accumulate(points.begin(), points.end(), glm::vec3(0)) / static_cast<float>(points.size());
}

void BattleStageMapView::Initalize(bool isAlly8) {
  if (!isAlly8) return;
  for (const auto area : battleAreaList) area->SetCurrentAllyPositionPatterns(true);
}

void BattleStageMapView::SetAllyPatternGvg(int area, int monsterIndex) {
  gvgIdx.reset();
  if (GetBattleArea(area).SetCurrentAllyGvgMonsterPositionPatterns()) gvgIdx = monsterIndex;
}

BattleWavePositionView& BattleStageMapView::GetBattleArea(int area) const {
  if (area >= 0 && area < GetModelPositionsCount()) return *battleAreaList[static_cast<size_t>(area)];
  throw engine::ArgumentOutOfRange(
      engine::Format("The stage has {0} battle areas, and none with the number {1}.", GetModelPositionsCount(), area),
      "area");
}

const engine::Transform& BattleStageMapView::TransformBattleArea() const {
  return currentArea ? currentArea->Object().Transform() : Object().Transform();
}

int BattleStageMapView::GetAllyIndex(int index) const {
  if (index == gvgIdx) return 0;
  if (index == playerIdx) return gvgIdx ? 1 : 0;
  // The player and a guild's monster come first, which moves the other allies back.
  return index + (index < playerIdx ? 1 : 0) + (gvgIdx && index < *gvgIdx ? 1 : 0);
}

StageMarker BattleStageMapView::GetModelMarker(int area, bool isAlly, int index) const {
  const BattleWavePositionView& view = GetBattleArea(area);
  return isAlly ? view.GetAllyMarker(GetAllyIndex(index)) : view.GetEnemyMarker(index);
}

std::optional<glm::vec3> BattleStageMapView::GetAllyMeleePosition(int area, int index) const {
  const auto points = GetAllyMeleePositions(area);
  if (index >= std::ssize(points)) return std::nullopt;
  return engine::At(points, index);
}

const figures::BattleEntryCameraData* BattleStageMapView::GetBattleEntryCameraData(int area) const {
  return area >= 0 && area < GetModelPositionsCount() ? GetBattleArea(area).GetBattleEntryCameraData() : nullptr;
}

engine::SceneObject& BattleStageMapView::GetParentTransform(bool isAlly, int index) {
  return isAlly ? ParentAt(allyParents, "PlayerParent", index) : ParentAt(enemyParents, "EnemyParent", index);
}

engine::SceneObject& BattleStageMapView::ParentAt(Parents& parents, const char* name, int index) {
  while (index >= std::ssize(parents))
    parents.emplace_back(&engine::SceneObject::Make(name + std::to_string(parents.size()), &Object()));
  return *engine::At(parents, index);
}

BattleWaveMoveView* BattleStageMapView::GetWaveMoveView(int beforePosition, int position) const {
  for (const auto view : waveMoveViewList) {
    if (view->IsWavePositions(beforePosition, position)) return view.Get();
  }
  return nullptr;
}

std::vector<glm::vec3> BattleStageMapView::OccupiedPositions(const Parents& parents) {
  std::vector<glm::vec3> positions;
  for (const auto& parent : parents) {
    if (parent && !parent->Children().empty()) positions.push_back(parent->Transform().Position());
  }
  return positions;
}

glm::vec3 BattleStageMapView::GetStageLocation(figures::StageLocationType type, bool isGround) const {
  using enum figures::StageLocationType;
  constexpr glm::vec3 kToTheRight{50, 0, 0};

  std::vector<glm::vec3> sides;
  const auto count = [&](const Parents& parents) {
    if (const auto positions = OccupiedPositions(parents); !positions.empty()) sides.push_back(MeanOf(positions));
  };
  if (type != EnemyCenter && type != EnemyRight) count(allyParents);
  if (type != AllyCenter && type != AllyRight) count(enemyParents);

  const engine::Transform& area = TransformBattleArea();
  glm::vec3 location = sides.empty() ? area.Position() : MeanOf(sides);
  if (type == AllyRight || type == EnemyRight) location += area.TransformDirection(kToTheRight);
  if (isGround) location.y = GetGroundHeight();
  return location;
}

}  // namespace battle
