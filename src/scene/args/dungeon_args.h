// Where dungeon screens open. Ids of 0 leave it to the screen.

#pragma once

#include <glm/vec2.hpp>

#include "client/navigation.pb.h"
#include "scene/navigation/transition.h"

namespace scene {

// "dungeon_top"
struct DungeonTopHistoryBackArg : SceneArg {
  uint32_t viewContentId = 0;
  glm::vec2 scrollPosition{0};
  bool isTutorial = false;  // explains that content
};

// "dungeon_story"
struct DungeonStorySceneParameter : SceneArg {
  explicit DungeonStorySceneParameter(uint32_t selectId = 0) : selectId(selectId) {}

  uint32_t selectId;  // a stage
  client::TutorialEvCode::Enum guide = client::TutorialEvCode::None;
  bool isClearChallange = false;  // the stage could be played and was not cleared when it was selected
  bool isSkip = false;            // stages without a battle lead straight back
};

// All others.
struct DungeonSceneParameter : SceneArg {
  explicit DungeonSceneParameter(uint32_t contentsId) : contentsId(contentsId) {}

  uint32_t contentsId;
  uint32_t viewAreaId = 0;
  uint32_t viewStageId = 0;
  uint32_t viewGuildDungeonId = 0;
  glm::vec2 scrollPosition{0};
};

}  // namespace scene
