#include "features/story/chapters/stage_marks.h"

#include "features/story/chapters/rules/dungeon_story.h"
#include "pmaster/stage.pb.h"

namespace story {

const char* StageGlyph(const StoryStageData& stage) {
  if (!stage.IsChallenge()) return "lock";
  if (stage.Type() == StageType::Adventure) return "book";
  if (stage.Type() == StageType::FreeBattle) return "flag";
  return stage.StageMaster().boss() != 0 ? "skull" : "sword";
}

}  // namespace story
