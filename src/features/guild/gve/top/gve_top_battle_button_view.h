// The button that leads to the contest's dungeon, and the reason why it is disabled.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace guild {

class GvESchedule;

class GvETopBattleButtonView : public engine::Component {
 public:
  void UpdateTimer(const GvESchedule& schedule);
  rx::Observable<rx::Unit> ObserveTapButtonBattle() const { return buttonBattle->ObserveClick(); }

 private:
  engine::Ref<engine::Button> buttonBattle{this, "buttonBattle"};
  engine::Ref<engine::SceneObject> entryInfo{this, "entryInfo"}, nonEntryInfo{this, "nonEntryInfo"},
      entryedInfo{this, "entryedInfo"}, endInfo{this, "endInfo"}, multiPeriodInfo{this, "multiPeriodInfo"},
      roundInfo{this, "roundInfo"};
  engine::Ref<engine::Text> entryCondition{this, "entryCondition"}, textTimeToOpen{this, "textTimeToOpen"},
      textRoundStart{this, "textRoundStart"};
};

}  // namespace guild
