/*
 * Looks up where a deck stands and which points it may use for melee, by asking the map view for
 * the markers of a battle area. All ally contact areas are given the same position data, which
 * SetContactPosition refills in place when the area changes. An enemy contact area instead gets
 * one fixed point when it is created.
 */
#include "features/battle/characters/creation/character_arrangement.h"

#include "engine/errors.h"
#include "features/battle/stage/map/battle_stage_map_view.h"

namespace battle {

void CharacterArrangement::SetContactPosition(int positionIndex) {
  contactPositionData->Initialize(mapView.GetAllyMeleePositions(positionIndex));
}

std::unique_ptr<IContactArea> CharacterArrangement::CreateAllyContactArea(engine::SceneObject& model) const {
  return std::make_unique<AllyContactArea>(model, contactPositionData);
}

std::unique_ptr<IContactArea> CharacterArrangement::CreateEnemyContactArea(int positionIndex,
                                                                           engine::SceneObject& model) const {
  // Point 0 is required, and a stage without it throws here. The facing comes from the battle
  // area, not from the model.
  const auto frontLine = mapView.GetAllyMeleePosition(positionIndex, 0);
  if (!frontLine) throw engine::ArgumentNull("meleeTransform");
  const glm::quat facing = mapView.GetBattleArea(positionIndex).Object().Transform().Rotation();
  return std::make_unique<EnemyContactArea>(model, *frontLine, facing);
}

CharacterArrangement::Slot CharacterArrangement::GetModelSlot(int positionIndex, bool isAlly, int index) const {
  const StageMarker marker = mapView.GetModelMarker(positionIndex, isAlly, index);
  // The parent depends on side and index only, so the same parent serves every area; just the
  // marker changes.
  return {mapView.GetParentTransform(isAlly, index), marker.position, marker.Angles()};
}

CharacterArrangement::Slot CharacterArrangement::GetGimmickSlot(int positionIndex, int index) const {
  const StageMarker marker = mapView.GetGimmickMarker(positionIndex, index);
  return {mapView.GetGimickParent(index), marker.position, marker.Angles()};
}

}  // namespace battle
