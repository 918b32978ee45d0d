// Arguments of the scenes for shops, gachas, events and missions. With an id of 0 the screen chooses.

#pragma once

#include <glm/vec2.hpp>

#include "scene/navigation/transition.h"

namespace scene {

// For "shop".
struct ShopSceneParameter : SceneArg {
  uint32_t viewShopId = 0;
  uint32_t viewShopItemId = 0;
  uint32_t viewSubCategory = 0;  // a proto::ShopSubCategory::Enum; has priority over the two ids
};

// For "guild_shop".
struct GuildShopArgs : SceneArg {
  uint32_t shopId = 0;
  uint32_t shopItemId = 0;
};

// For "gacha_top".
struct GachaTopArg : SceneArg {
  static constexpr uint32_t kTutorialGachaId = 9999;
  static std::shared_ptr<GachaTopArg> Tutorial() {
    const auto arg = std::make_shared<GachaTopArg>();
    arg->gachaId = kTutorialGachaId;
    arg->isTutorial = true;
    return arg;
  }
  uint32_t gachaId = 0;
  bool isTutorial = false;
};

// For "event".
struct EventSceneArgs : SceneArg {
  bool focusEvent = false;
  uint32_t focusEventMasterId = 0;
};

// For "event_portal".
struct EventPortalArgs : SceneArg {
  uint32_t selectEventGroupId = 0;
  glm::vec2 listPosition{0};
};

// For "mission".
struct MissionArgs : SceneArg {
  enum class MissionType {
    Daily,
    Random,
    GuildPersonal,
    GuildShared,
    Event,
    SeasonDaily,
    SeasonWeekly,
    Important,
    Advertising,
    None,
  };
  struct Restore {
    MissionType type = MissionType::Event;
    glm::vec2 listLastPosition{0};
    uint32_t eventMissionGroupId = 0;
  };
  Restore missionRestoreData;
  std::string bgmCueName;
};

// For "season_pass".
struct SeasonPassArgs : SceneArg {
  bool isOpenChallenge = false;  // opens the season's missions over the screen
  MissionArgs::Restore missionRestoreData{.type = MissionArgs::MissionType::SeasonDaily};
};

}  // namespace scene
