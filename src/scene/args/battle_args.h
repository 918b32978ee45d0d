// Arguments of the scenes for battles, their results and their resumption.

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

// The player's data for the battle's room.
struct BattlePlayer {
  int actorNumber = 0;
  bool isMidwayJoin = false;  // joins a running battle
  int teamNumber = 0;
};

struct BattleOptionSetting {
  bool isShowUI = true;
  bool isShowBG = true;
  bool isStaggerDamage = false;
  bool isDebug = false;
};

// For "battle" and "battle_gvg".
struct BattleSceneArgs : SceneArg {
  using Response = std::shared_ptr<const realtime::messages::BattleEnterResponse>;
  BattleSceneArgs(BattlePlayer player, Response response) : player(player), response(std::move(response)) {}

  BattlePlayer player;
  Response response;
  BattleOptionSetting optionSetting;
};

// These scenes decide between several targets, and the player returns to them: they note which ones were visited.

// For "battle_resume_branch".
struct BattleResumeSceneArgs : SceneArg {
  std::shared_ptr<BattleSceneArgs> battleSceneArg;
  bool first = true;   // the battle is next
  bool second = true;  // the party's lobby is next
};

// For "battle_raid_branch".
struct BattleRaidSceneArgs : SceneArg {
  std::shared_ptr<BattleSceneArgs> battleSceneArg;
  bool first = true;
};

// For "battle_result".
struct BattleResultArgs : SceneArg {
  std::shared_ptr<const proto::BattleClear> battleClear;
  std::shared_ptr<engine::RenderTexture> battleCapture;  // the last picture of the battle; may be null
  bool isRepeatBattle = false;
  bool isAutoResult = true;  // the screen continues automatically
};

}  // namespace scene
