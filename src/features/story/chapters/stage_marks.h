// Glyphs and lock messages that the story's lists share.

#pragma once

#include <string>

namespace story {

struct StoryStageData;

// The glyph for the stage's kind, or a lock.
const char* StageGlyph(const StoryStageData& stage);
// Tells the player what opens a locked chapter, quest or stage.
void ShowLockCondition(const std::string& name, const std::string& condition);

}  // namespace story
