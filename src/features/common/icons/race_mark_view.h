// The small picture of a race.

#pragma once

#include "engine/ui/image.h"

namespace proto {
enum Race_Enum : int;
}

namespace common {

class RaceMarkView : public engine::Image {
 public:
  void SetRace(proto::Race_Enum race, bool isVisibleRaceNone = false);
  void SetBlank();
};

}  // namespace common
