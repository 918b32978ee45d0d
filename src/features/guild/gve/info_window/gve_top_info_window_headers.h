// The three headers of the contest's information window: the dates before it begins, the battle of both guilds, and the
// end.

#pragma once

#include "engine/ui/button.h"
#include "features/guild/gve/info_window/gve_battle_counter_view.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "ui/lists/recycle_prefab.h"

namespace guild {

// A block with an opening and a closing text, and a group of daily windows that is filled
// separately. SetPeriod leaves that group untouched, so a block that shows windows needs both
// calls.
class GvETopPeriodBlockView : public engine::Component {
 public:
  void SetPeriod(const GvESchedule::PeriodText& period);
  void SetMultiPeriods(const std::vector<app::TimePeriod>& windows);  // times of each day

 private:
  engine::Ref<engine::Text> openDate{this, "openDate"}, closeDate{this, "closeDate"};
  engine::Ref<engine::SceneObject> rootMultiPeriod{this, "rootMultiPeriod"};
  engine::Nested<ui::RecyclePrefab<engine::Text>> multiPeriods{this, "multiPeriods"};
};

// Has two roles: it is the header before the battle, and it covers the battle's header when the
// player asks for the dates. SetShowForce tells the two apart.
class GvETopInfoWindowPreView : public engine::Component {
 public:
  void SetSchedule(const GvESchedule& schedule);
  // The close button is shown only if the dates cover the battle's header.
  void SetShowForce(bool isForced) { buttonClose->Object().SetActive(isForced); }
  // The header doesn't hide itself on a click; the subscriber has to switch the headers.
  rx::Observable<rx::Unit> ObserveClose() const { return buttonClose->ObserveClick(); }

 private:
  engine::Ref<GvETopPeriodBlockView> periodOpenDate{this, "periodOpenDate"}, periodEntryDate{this, "periodEntryDate"},
      periodBattleDate{this, "periodBattleDate"};
  engine::Ref<engine::Button> buttonClose{this, "buttonClose"};
};

// The title, the scores and two buttons of the battle. The view keeps no schedule, so each update
// needs one passed in.
class GvETopInfoWindowBattleView : public engine::Component {
 public:
  // Needed when the status changes, because the gauge and the reward button are set only here. It
  // includes UpdateTimer.
  void UpdateSchedule(const GvESchedule& schedule);
  // Enough between two changes of status, as only the title and the counter are rewritten.
  void UpdateTimer(const GvESchedule& schedule);
  rx::Observable<rx::Unit> ObserveTapRewardList() const { return buttonRewardList->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveTapCheckSchedule() const { return buttonCheckSchedule->ObserveClick(); }

 private:
  engine::Ref<engine::Text> title{this, "title"};
  engine::Ref<GvETopInfoWindowBattleCounterView> battleCounter{this, "battleCounter"};
  engine::Ref<engine::Button> buttonRewardList{this, "buttonRewardList"},
      buttonCheckSchedule{this, "buttonCheckSchedule"};
};

// The header for the end of the contest. It shows two dates and no countdown, so it has no method
// for the timer.
class GvETopInfoWindowResultView : public engine::Component {
 public:
  void UpdateSchedule(const GvESchedule& schedule);
  rx::Observable<rx::Unit> ObserveTapRewardList() const { return buttonRewardList->ObserveClick(); }

 private:
  engine::Ref<engine::Text> textStartDate{this, "textStartDate"}, textEndDate{this, "textEndDate"};
  engine::Ref<engine::Button> buttonRewardList{this, "buttonRewardList"};
};

}  // namespace guild
