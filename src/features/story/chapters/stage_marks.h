// Glyphs that the story's lists share.

#pragma once

namespace story {

struct StoryStageData;

// The glyph for the stage's kind, or a lock.
const char* StageGlyph(const StoryStageData& stage);

}  // namespace story
