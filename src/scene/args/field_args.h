#pragma once

#include "client/navigation.pb.h"
#include "scene/navigation/transition.h"

namespace scene {

// For "field_normal".
struct FieldNormalArgs : SceneArg {
  enum class Mode { Home, Roriz };  // the home screen's menus, or the player's room
  enum class View { Default, InteriorSetting, SummonItemSetting, UIInvisible, Advertisement };

  bool mainMenuOpenFlag = false;  // for the return to the field
  bool forceShowBroadcastingButton = false;
  bool forceRorizReturn = false;
  bool forceRorizAppearDirecting = false;
  uint32_t forceRorizMotionPt = 0;
  uint32_t forceRorizAppearEquipmentId = 0;
  Mode uiMode = Mode::Home;
  View viewMode = View::Default;
  uint32_t surveyId = 0;  // id of a questionnaire to open; 0 for none
};

// For "field_lobby" and its variants.
struct FieldLobbyArgs : SceneArg {
  enum class AutoType { None, Matching, Hero };  // the reason if the lobby starts the battle automatically

  static std::shared_ptr<FieldLobbyArgs> ForHero(uint32_t stageId, int32_t playerCount) {
    auto args = std::make_shared<FieldLobbyArgs>();
    args->type = AutoType::Hero;
    args->stageId = stageId;
    args->playerCount = playerCount;
    return args;
  }
  static std::shared_ptr<FieldLobbyArgs> ForAutoMatch(uint32_t stageId, int32_t playerCount) {
    auto args = ForHero(stageId, playerCount);
    args->type = AutoType::Matching;
    return args;
  }
  bool IsAuto() const { return type != AutoType::None; }

  AutoType type = AutoType::None;
  uint32_t stageId = 0;
  int32_t playerCount = 0;
  bool use8Party = false;
};

// For "roriz_other": another player's room.
struct RorizOtherArgs : SceneArg {
  uint64_t targetPlayerId = 0;  // 0 lets the server choose one
  uint32_t targetPresetId = 0;
  client::TutorialEvCode::Enum guide = client::TutorialEvCode::None;
};

}  // namespace scene
