// Counts down to the end of the open window, or to the next opening. Hidden when there is nothing to count.

#pragma once

#include "engine/rx/property.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"
#include "features/dungeons/stages/rules/time/dungeon_timer.h"

namespace dungeons {

class DungeonTimerView : public engine::Component {
 public:
  // A timer that doesn't lock its content, such as a fever's, is shown only inside its windows.
  void SetDungeonTimer(DungeonTimer value, bool isLockByDungeonTimer = true);
  rx::Observable<engine::TimeSpan> ObservableRemainTime() const { return remainTime; }

 protected:
  virtual std::unique_ptr<DungeonRemainTime> CreateRemainTime(engine::TimeSpan span) const;

 private:
  void Refresh();

  engine::Ref<engine::SceneObject> endTimerImage{this, "endTimerImage"};
  engine::Ref<engine::SceneObject> nextStartTimerImage{this, "nextStartTimerImage"};
  engine::Ref<engine::Text> remainText{this, "remainText"}, timeText{this, "timeText"};

  DungeonTimer timer;
  bool isLocking = true;
  rx::ReactiveProperty<engine::TimeSpan> remainTime;
  rx::SerialDisposable ticks;
};

}  // namespace dungeons
