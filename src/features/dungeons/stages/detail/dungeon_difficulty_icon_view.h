// A stage's difficulty as one to five stars.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace dungeons {

class DungeonDifficultyIconView : public engine::Component {
 public:
  void SetDifficultType(DungeonDifficultType type) {
    const size_t count = type <= DungeonDifficultType::Expert ? static_cast<size_t>(type) : 0;
    for (size_t i = 0; i < stars.size(); ++i) stars[i]->Object().SetActive(i < count);
  }

 private:
  engine::RefList<engine::Image> stars{this, "stars", 5};
};

}  // namespace dungeons
