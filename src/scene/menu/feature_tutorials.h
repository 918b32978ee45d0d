// Menu screens that explain a feature when it has just opened. Everything else is done by the screens themselves.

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

// "character_portal" points at the button of the feature that its CharacterPortalArg names.
class CharacterPortal : public TutorialHostScene {
 public:
  using TutorialHostScene::TutorialHostScene;
  engine::Task<> PostAsync(RootBehaviour& root) override;

 protected:
  Script MakeScript() override;
};

// "dungeon_top" presents the content that its DungeonTopHistoryBackArg names.
class DungeonTop : public TutorialHostScene {
 public:
  explicit DungeonTop(Visit visit);

 protected:
  Script MakeScript() override;
};

}  // namespace scene
