// From the list of what can be put somewhere to the changed room. The room changes once the server has agreed.

#pragma once

#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace home {

class RorizRoom;

engine::Task<> ChooseApItem(engine::Weak<RorizRoom> room, bool isTutorial);
engine::Task<> ChooseInterior(engine::Weak<RorizRoom> room, RorizInteriorAreaType area);
// Says whether an item was placed.
engine::Task<bool> ChooseSummonItem(engine::Weak<RorizRoom> room, RorizSummonItemType slot, bool isTutorial);

}  // namespace home
