// Back into a battle, and on from there. They note which ways were taken already, since the player comes by again.

#pragma once

#include "scene/args/battle_args.h"

namespace scene {

// "battle_resume_branch"
struct BattleResumeSceneArgs : SceneArg {
  std::shared_ptr<BattleSceneArgs> battleSceneArg;
  bool first = true;   // to the battle
  bool second = true;  // to the party's lobby
};

// "battle_raid_branch"
struct BattleRaidSceneArgs : SceneArg {
  std::shared_ptr<BattleSceneArgs> battleSceneArg;
  bool first = true;
};

}  // namespace scene
