// The scenery of a battle, with the components that every stage's prefab carries.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/task/task.h"

namespace battle {

class BattleCamera;
class BattleStageEffectView;
class BattleStageMapView;

struct BattleStage {
  // Downloads the map and puts it into the running scene. A map that is missing or incomplete is an InvalidOperation.
  // The main camera needs a CameraBrain to show what the stage's camera frames.
  static engine::Task<BattleStage> Load(uint32_t mapId);

  engine::Weak<engine::SceneObject> background;  // for GameGraphics::Configure
  engine::Weak<BattleStageMapView> mapView;
  engine::Weak<BattleCamera> camera;  // it has its map view
  engine::Weak<BattleStageEffectView> effectView;
};

}  // namespace battle
