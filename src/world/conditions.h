// The counters behind missions. A handler reports what the player did:
//
//   CountCondition(request, proto::ConditionTypeID::GachaCount, draws);

#pragma once

#include "proto/enum_battle.pb.h"
#include "world/request.h"

namespace world {

// Adds to the total, the day's and the week's count.
void CountCondition(Request& request, proto::ConditionTypeID::Enum type, uint32_t amount = 1, uint32_t groupId = 0);

// The counter that a condition category names; an empty one when nothing was counted yet.
pmisc::ConditionProgress CounterOf(Request& request, uint32_t categoryId);

}  // namespace world
