// Menu scenes that explain a newly unlocked feature in a tutorial.

#pragma once

#include "scene/tutorials/tutorial_host_scene.h"

namespace scene {

// "character_job"
class CharacterJob : public TutorialHostScene {
 public:
  explicit CharacterJob(Visit visit);

 protected:
  Script MakeScript() override;
};

// "character_portal" points at the button of the feature in its CharacterPortalArg.
class CharacterPortal : public TutorialHostScene {
 public:
  using TutorialHostScene::TutorialHostScene;
  engine::Task<> PostAsync(RootBehaviour& root) override;

 protected:
  Script MakeScript() override;
};

// "dungeon_top" presents the content in its DungeonTopHistoryBackArg.
class DungeonTop : public TutorialHostScene {
 public:
  explicit DungeonTop(Visit visit);

 protected:
  Script MakeScript() override;
};

}  // namespace scene
