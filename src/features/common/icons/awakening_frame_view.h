// The coloured frame behind a portrait that tells the character's awakening stage.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/plate.h"

namespace common {

class AwakeningFrameView : public engine::Plate {
 public:
  void Setup(uint32_t awakeningLevel);
};

}  // namespace common
