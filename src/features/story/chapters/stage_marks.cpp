#include "features/story/chapters/stage_marks.h"

#include "features/story/chapters/rules/dungeon_story.h"
#include "pmaster/stage.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace story {

const char* StageGlyph(const StoryStageData& stage) {
  if (!stage.IsChallenge()) return "lock";
  if (stage.Type() == StageType::Adventure) return "book";
  if (stage.Type() == StageType::FreeBattle) return "flag";
  return stage.StageMaster().boss() != 0 ? "skull" : "sword";
}

void ShowLockCondition(const std::string& name, const std::string& condition) {
  ui::OpenOk(app::Term("Lock/ReleaseDialog", condition, name));
}

}  // namespace story
