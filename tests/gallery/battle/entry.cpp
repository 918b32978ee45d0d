#include "features/battle/entry/repeat/repeat_run.h"
#include "gallery/gallery.h"

TEST_F(Gallery, RepeatBattleSettings) {
  Open("dungeon_weekmonster");
  Press("Cell0/stageButton");
  Press("aroundButtonView/button");
  Look("simple");
  Press("advancedSettingButton");
  Look("conditions");
}

TEST_F(Gallery, RepeatBattleRun) {
  Open();
  battle::RepeatRun::Start(battle::RepeatSettings::Load(20), 111002);
  battle::RepeatRun::OpenSettings();
  Look();
}
