// Where characters stand on the stage, and which contact areas they get. `positionIndex` is the wave's battle area.

#pragma once

#include <memory>

#include "features/battle/characters/motion/contact_area.h"

namespace battle {

class BattleStageMapView;

class CharacterArrangement {
 public:
  // The place of one deck.
  struct Slot {
    engine::SceneObject& parent;
    glm::vec3 position, angles;  // it faces the other side
  };

  explicit CharacterArrangement(BattleStageMapView& mapView) : mapView(mapView) {}

  // When an area becomes current. Frees all melee points.
  void SetContactPosition(int positionIndex);
  std::unique_ptr<IContactArea> CreateAllyContactArea(engine::SceneObject& model) const;
  std::unique_ptr<IContactArea> CreateEnemyContactArea(int positionIndex, engine::SceneObject& model) const;

  Slot GetModelSlot(int positionIndex, bool isAlly, int index) const;
  Slot GetGimmickSlot(int positionIndex, int index) const;

 private:
  BattleStageMapView& mapView;
  std::shared_ptr<AllyContactPositionData> contactPositionData = std::make_shared<AllyContactPositionData>();
};

}  // namespace battle
