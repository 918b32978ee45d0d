// What battles, their results and the ways back into them open on.

#pragma once

#include <memory>

#include "realtime/messages/battle_enter_response.h"
#include "scene/navigation/transition.h"

namespace engine {
struct RenderTexture;
}
namespace proto {
class BattleClear;
}

namespace scene {

// The player in the battle's room.
struct BattlePlayer {
  int actorNumber = 0;
  bool isMidwayJoin = false;  // into a battle that runs
  int teamNumber = 0;
};

struct BattleOptionSetting {
  bool isShowUI = true;
  bool isShowBG = true;
  bool isStaggerDamage = false;
  bool isDebug = false;
};

// "battle" and "battle_gvg"
struct BattleSceneArgs : SceneArg {
  using Response = std::shared_ptr<const realtime::messages::BattleEnterResponse>;
  BattleSceneArgs(BattlePlayer player, Response response) : player(player), response(std::move(response)) {}

  BattlePlayer player;
  Response response;
  BattleOptionSetting optionSetting;
};

// Back into a battle, and on from there. They note which ways were taken already, since the player comes by again.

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

// "battle_result"
struct BattleResultArgs : SceneArg {
  std::shared_ptr<const proto::BattleClear> battleClear;
  std::shared_ptr<engine::RenderTexture> battleCapture;  // the battle's last picture; may be null
  bool isRepeatBattle = false;
  bool isAutoResult = true;  // the screen advances by itself
};

}  // namespace scene
