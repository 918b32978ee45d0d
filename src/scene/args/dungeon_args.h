// Arguments of dungeon scenes. With an id of 0 the screen chooses.

#pragma once

#include <glm/vec2.hpp>

#include "client/navigation.pb.h"
#include "scene/navigation/transition.h"

namespace scene {

// For "dungeon_top".
struct DungeonTopHistoryBackArg : SceneArg {
  uint32_t viewContentId = 0;
  glm::vec2 scrollPosition{0};
  bool isTutorial = false;  // explains the content in a tutorial
};

// For "dungeon_story".
struct DungeonStorySceneParameter : SceneArg {
  explicit DungeonStorySceneParameter(uint32_t selectId = 0) : selectId(selectId) {}

  uint32_t selectId;  // a stage id
  client::TutorialEvCode::Enum guide = client::TutorialEvCode::None;
  bool isClearChallange = false;  // the selected stage could be played and wasn't cleared yet
  bool isSkip = false;            // stages without a battle return at once
};

// For all other dungeon scenes.
struct DungeonSceneParameter : SceneArg {
  explicit DungeonSceneParameter(uint32_t contentsId) : contentsId(contentsId) {}

  uint32_t contentsId;
  uint32_t viewAreaId = 0;
  uint32_t viewStageId = 0;
  uint32_t viewGuildDungeonId = 0;
  glm::vec2 scrollPosition{0};
};

}  // namespace scene
