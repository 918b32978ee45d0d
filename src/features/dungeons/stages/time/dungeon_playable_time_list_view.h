// An area's daily hours, with the current ones highlighted. Hidden for an area that is open all day.

#pragma once

#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/time/dungeon_playable_time.h"
#include "ui/lists/recycle_prefab.h"

namespace dungeons {

class DungeonPlayableTimeListView : public engine::Component {
 public:
  void SetDungeonPlayableTimeList(DungeonPlayableTimeList list);

 private:
  engine::Nested<ui::RecyclePrefab<engine::Text>> texts{this, "texts"};
  rx::SerialDisposable ticks;
};

}  // namespace dungeons
