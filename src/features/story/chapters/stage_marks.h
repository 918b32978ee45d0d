// What the story's lists share.

#pragma once

#include <string>

namespace story {

struct StoryStageData;

// The glyph of the stage's kind, or the lock.
const char* StageGlyph(const StoryStageData& stage);
// Tells the player what opens it.
void ShowLockCondition(const std::string& name, const std::string& condition);

}  // namespace story
