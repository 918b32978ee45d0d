// The small picture of a race.

#pragma once

#include "engine/ui/image.h"

namespace proto {
enum Race_Enum : int;
}

namespace common {

engine::Color RaceColor(proto::Race_Enum race);  // an unknown race has the colour of none

class RaceMarkView : public engine::Image {
 public:
  void SetRace(proto::Race_Enum race, bool isVisibleRaceNone = false);
  void SetBlank();
};

}  // namespace common
