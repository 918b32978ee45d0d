// Decides which stage the story screen opens on, and remembers the player's choice in the scene's argument.

#pragma once

#include "features/story/chapters/rules/dungeon_story.h"
#include "scene/args/dungeon_args.h"

namespace story {

class DungeonStoryModel {
 public:
  DungeonStoryModel(StoryPtr story, std::shared_ptr<scene::DungeonStorySceneParameter> parameter)
      : story(std::move(story)), parameter(std::move(parameter)) {}

  const StoryPtr& Dungeon() const { return story; }
  const std::shared_ptr<scene::DungeonStorySceneParameter>& SceneParameter() const { return parameter; }

  // The stage in the scene's argument, or the one after it if it was just cleared; else the first uncleared stage; else
  // the last choice on this device. Throws InvalidOperation for a story without stages.
  const StoryStageData& StageToOpenOn() const;
  void Select(const StoryStageData& stage) const;

 private:
  const StoryStageData& MovedOnFrom(const StoryStageData& stage) const;

  StoryPtr story;
  std::shared_ptr<scene::DungeonStorySceneParameter> parameter;
};

}  // namespace story
