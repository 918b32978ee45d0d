// Places characters on the stage and creates their contact areas. `positionIndex` is the battle area of the wave.

#pragma once

#include <memory>

#include "features/battle/characters/motion/contact_area.h"

namespace battle {

class BattleStageMapView;

class CharacterArrangement {
 public:
  // The place for a deck.
  struct Slot {
    engine::SceneObject& parent;
    glm::vec3 position, angles;  // `angles` face the opposing side
  };

  explicit CharacterArrangement(BattleStageMapView& mapView) : mapView(mapView) {}

  // Selects the battle area and frees all its melee points.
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
