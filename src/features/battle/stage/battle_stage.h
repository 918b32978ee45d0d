// The scenery of a battle, with the components that the prefab of each stage has.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/task/task.h"

namespace battle {

class BattleCamera;
class BattleStageEffectView;
class BattleStageMapView;

struct BattleStage {
  // Downloads the map and adds it to the current scene. Throws InvalidOperation if the map is missing or incomplete.
  // The main camera needs a CameraBrain to show the view of the stage's camera.
  static engine::Task<BattleStage> Load(uint32_t mapId);

  engine::Weak<engine::SceneObject> background;  // for GameGraphics::Configure
  engine::Weak<BattleStageMapView> mapView;
  engine::Weak<BattleCamera> camera;  // uses `mapView`
  engine::Weak<BattleStageEffectView> effectView;
};

}  // namespace battle
