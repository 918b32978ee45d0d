// "battle" and "battle_gvg"

#pragma once

#include "realtime/messages/battle_enter_response.h"
#include "scene/navigation/transition.h"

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

struct BattleSceneArgs : SceneArg {
  using Response = std::shared_ptr<const realtime::messages::BattleEnterResponse>;
  BattleSceneArgs(BattlePlayer player, Response response) : player(player), response(std::move(response)) {}

  BattlePlayer player;
  Response response;
  BattleOptionSetting optionSetting;
};

}  // namespace scene
