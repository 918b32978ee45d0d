// A building's door. The player enters by walking into its trigger collider or by tapping it.

#pragma once

#include "engine/geometry/physics.h"
#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/input/player_auto_move.h"
#include "ui/touch/touch_observer.h"

namespace home {

enum class BuildingType { None, Shop, BlackSmith, Corps, Guild };

class EnterBuilding : public engine::Component, public ITouchObject, public engine::TriggerHandler {
 public:
  BuildingType Type() const { return buildingType; }
  // The place where the player appears after leaving the building.
  const engine::Transform& ReturnTransform() const { return returnPoint->Transform(); }

  rx::Observable<rx::Unit> ObserverTouchBuilding() const;
  // Emits once and then completes.
  rx::Observable<BuildingType> ObserverEnterBuilding() const { return entered; }

  void Apply() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Ref<ui::TouchObserver> touchObserver{this, "touchObserver"};
  engine::Ref<engine::SceneObject> returnPoint{this, "returnPoint"};
  engine::Setting<BuildingType> buildingType{this, "buildingType", BuildingType::None};
  rx::Subject<BuildingType> entered;
};

}  // namespace home
