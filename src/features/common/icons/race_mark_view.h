// The small picture of a race.

#pragma once

#include "engine/ui/image.h"

namespace proto {
enum Race_Enum : int;
}

namespace common {

engine::Color RaceColor(proto::Race_Enum race);  // that of no race for an unknown one

class RaceMarkView : public engine::Image {
 public:
  void SetRace(proto::Race_Enum race, bool isVisibleRaceNone = false);
  void SetBlank();
};

}  // namespace common
