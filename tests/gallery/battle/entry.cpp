#include "features/battle/entry/repeat/battle_around_presenter.h"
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
  battle::BattleAroundPresenter::StartBattleAround(std::make_shared<battle::BattleAroundSettingModel>(20), 111002);
  battle::BattleAroundPresenter::CreateBattleAroundDialog(true);
  Look();
}
