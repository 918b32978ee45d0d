// The seven days of the weekday dungeon.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/values/date_time.h"

namespace dungeons {

// The two icons are switched independently, so one button can be both today's and the selected
// one.
class DayOfWeekButton : public engine::Button {
 public:
  void SetSelected(bool isSelected) { activeIcon->SetActive(isSelected); }
  void SetToday(bool isToday) { todayIcon->SetActive(isToday); }

 private:
  engine::Ref<engine::SceneObject> activeIcon{this, "activeIcon"}, todayIcon{this, "todayIcon"};
};

class DungeonWeekMonsterAreaSelectView : public engine::Component {
 public:
  void SetSelected(engine::DayOfWeek day);
  void SetAvailable(engine::DayOfWeek day, bool isAvailable);
  // A Subject replays nothing to a late subscriber, so the owner has to select the first day
  // itself.
  rx::Observable<engine::DayOfWeek> ObserveDay() const { return tapped; }

 private:
  void Created() override;

  // The position is the DayOfWeek value: 0 is Sunday, so days[3] is Wednesday.
  engine::RefList<DayOfWeekButton> days{this, "days", 7};  // from Sunday
  rx::Subject<engine::DayOfWeek> tapped;
};

}  // namespace dungeons
