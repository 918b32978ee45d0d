// The data from which a battle is built: settings of the logical scene, and objects of the engine scene.

#pragma once

#include "engine/camera/camera.h"
#include "engine/camera/virtual_camera.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/flow/routine/support_skill_interactor.h"
#include "features/battle/sequence/battle_tutorial_event.h"
#include "features/battle/stage/battle_stage.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "scene/args/battle_args.h"

namespace battle {

class BattleUIView;
class DirectionController;

struct BattleSetup {
  std::shared_ptr<const scene::BattleSceneArgs> args;
  std::shared_ptr<BattleFieldData> field;
  std::shared_ptr<const BrokerHolder> brokerHolder;
  std::shared_ptr<BattleTutorialEvent> tutorialEvent;
  std::function<void()> done;  // leaves the scene by its default route

  // Events of the guild war. In other battles they never emit.
  rx::Observable<SupportSkillData> supportSkills = {};
  rx::Observable<rx::Unit> warEnd = {};
};

struct BattleSceneComponents {
  BattleUIView& uiView;
  DirectionController& directedCamera;
  engine::Camera& mainCamera;
  engine::CameraBrain& cameraBrain;
  BattleStage stage;
};

}  // namespace battle
