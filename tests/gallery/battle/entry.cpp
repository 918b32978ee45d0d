#include "features/battle/entry/repeat/battle_around_presenter.h"
#include "gallery/gallery.h"

// The explorer would spend its steps in a battle.
const gallery::WayToScene stageList("battle_select", nullptr);

TEST_F(Gallery, RepeatBattleSettings) {
  Open("battle_select");
  Look("stages");
  Press("repeat");
  Look("simple");
  Press("advancedSettingButton");
  Look("conditions");
}

TEST_F(Gallery, RepeatBattleRun) {
  Open("battle_select");
  battle::BattleAroundPresenter::StartBattleAround(std::make_shared<battle::BattleAroundSettingModel>(20), 111002);
  battle::BattleAroundPresenter::CreateBattleAroundDialog(true);
  Look();
}
