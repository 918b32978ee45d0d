#pragma once

#include <google/protobuf/repeated_field.h>

#include "world/request.h"

namespace proto {
class Ranking;
}

namespace world {

// Saves the player's best ranks, which are conditions for titles.
void NotePlaces(Request& request);

// The ranking of a risk dungeon's event, sorted by points. Players without points are left out.
google::protobuf::RepeatedPtrField<proto::Ranking> RankRiskPoints(Request& request, uint32_t areaId);
// The ranking of a time attack, sorted by time. Players who have cleared no floor are left out.
google::protobuf::RepeatedPtrField<proto::Ranking> RankFastest(Request& request, uint32_t contentsId);
// Deletes the times of a time attack before it opens again. Its floors stay cleared.
void ForgetClearTimes(Request& request, uint64_t playerId, uint32_t contentsId);

}  // namespace world
