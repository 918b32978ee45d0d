// The root of the engine scene "battle", with its cameras and its screen. It loads the stage, builds the battle and
// updates it.

#pragma once

#include "features/battle/sequence/battle_setup.h"
#include "scene/navigation/root_behaviour.h"

namespace app {
class GameGraphics;
}
namespace realtime {
class IAutoReconnect;
}

namespace battle {

class BattleControllerBase;

class BattleRootBehaviour : public scene::RootBehaviour {
 public:
  BattleRootBehaviour();
  ~BattleRootBehaviour() override;

  // Returns when the battle is visible. The battle is destroyed when `scene` ends.
  engine::Task<> PrepareAsync(scene::Scene& scene, BattleSetup setup,
                              std::shared_ptr<realtime::IAutoReconnect> autoReconnect);
  engine::Task<> StartAsync(scene::Scene& scene) override;

  BattleControllerBase* Controller() const { return controller.get(); }  // null until the battle is built

 private:
  engine::Task<BattleStage> LoadStage(const StageData& stage);
  engine::Task<> StartBattle(std::shared_ptr<const scene::BattleSceneArgs> args,
                             std::shared_ptr<realtime::IAutoReconnect> autoReconnect);
  rx::Disposable RunClock();

  engine::Ref<app::GameGraphics> graphics{this, "graphics"};
  engine::Ref<engine::Camera> mainCamera{this, "mainCamera"};
  engine::Ref<DirectionController> directedCamera{this, "directedCamera"};
  std::unique_ptr<BattleControllerBase> controller;
};

}  // namespace battle
