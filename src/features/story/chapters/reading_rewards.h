// What a scenario gives when it is read for the first time. The reply doesn't list it, and the story screen shows it
// when the player comes back.

#pragma once

#include <memory>

#include "engine/task/task.h"

namespace scene {
struct DungeonStorySceneParameter;
}

namespace story {

using StoryParameterPtr = std::shared_ptr<scene::DungeonStorySceneParameter>;

engine::Task<> ReportReading(uint32_t stageId, StoryParameterPtr parameter);
engine::Task<> ShowReadingRewards(StoryParameterPtr parameter);  // does nothing if there is nothing new

}  // namespace story
