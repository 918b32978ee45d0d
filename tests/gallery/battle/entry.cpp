/*
 * Takes pictures of the repeat battle settings, reached by button presses from a stage cell, and
 * of the settings opened during a run.
 */
#include "features/battle/entry/repeat/repeat_run.h"
#include "gallery/gallery.h"
#include "support/sample_ids.h"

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
  // The run is started first, so the settings open on a run already under way.
  battle::RepeatRun::Start(battle::RepeatSettings::Load(20), sample::kFirstBattle);
  battle::RepeatRun::OpenSettings();
  Look();
}
