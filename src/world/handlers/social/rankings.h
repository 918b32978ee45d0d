#pragma once

#include <google/protobuf/repeated_field.h>

#include "world/request.h"

namespace proto {
class Ranking;
}

namespace world {

// The player's best places so far, by which they earn titles.
void NotePlaces(Request& request);

// Of a risk dungeon's event: whoever has earned any points, the best first.
google::protobuf::RepeatedPtrField<proto::Ranking> RankRiskPoints(Request& request, uint32_t areaId);
// Of a time attack: whoever has cleared a floor, the fastest first.
google::protobuf::RepeatedPtrField<proto::Ranking> RankFastest(Request& request, uint32_t contentsId);
// A time attack that is repeated begins without times. Its floors stay cleared.
void ForgetClearTimes(Request& request, uint64_t playerId, uint32_t contentsId);

}  // namespace world
