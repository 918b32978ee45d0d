// Menu screens that explain a feature when it has just opened. Everything else is done by the screens themselves.

#pragma once

#include "scene/tutorials/lesson_scene.h"

namespace scene {

// "character_job"
class CharacterJob : public LessonScene {
 public:
  explicit CharacterJob(Visit visit);

 protected:
  Lesson MakeLesson() override;
};

// "character_portal" points at the button of the feature that its CharacterPortalArg names.
class CharacterPortal : public LessonScene {
 public:
  using LessonScene::LessonScene;
  engine::Task<> PostAsync(RootBehaviour& root) override;

 protected:
  Lesson MakeLesson() override;
};

// "dungeon_top" presents the content that its DungeonTopHistoryBackArg names.
class DungeonTop : public LessonScene {
 public:
  explicit DungeonTop(Visit visit);

 protected:
  Lesson MakeLesson() override;
};

}  // namespace scene
