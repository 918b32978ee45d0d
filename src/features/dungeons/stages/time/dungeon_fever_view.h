// The multiplier of a timed fever and its remaining time. Hidden outside the fever's hours.

#pragma once

#include "engine/rx/property.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_fever.h"

namespace dungeons {

class DungeonFeverView : public engine::Component {
 public:
  void SetDungeonFever(DungeonFever fever);
  rx::Observable<bool> ObserveInFever() const { return inFever; }

 private:
  engine::Ref<engine::Text> timeText{this, "timeText"}, rateText{this, "rateText"};
  rx::ReactiveProperty<bool> inFever;
  rx::SerialDisposable ticks;
};

}  // namespace dungeons
