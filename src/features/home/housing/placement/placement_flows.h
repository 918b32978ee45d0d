// Lets the player select an item for a place, sends the change to the server, and then updates the room.

#pragma once

#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace home {

class RorizRoom;

engine::Task<> ChooseApItem(bool isTutorial);
engine::Task<> ChooseInterior(engine::Weak<RorizRoom> room, RorizInteriorAreaType area);
// Returns true if an item was placed.
engine::Task<bool> ChooseSummonItem(engine::Weak<RorizRoom> room, RorizSummonItemType slot, bool isTutorial);

}  // namespace home
