// Rotates a decoration by a random angle from a list each time it appears.

#pragma once

#include "engine/random/random.h"
#include "engine/scene/scene_object.h"

namespace ui {

class RandomRotationTransform : public engine::Component {
  void Enabled() override {
    if (listParams->empty()) return;
    glm::vec3 angles = Object().Transform().LocalAngles();
    angles.z = listParams->at(engine::SharedRandom().Next(static_cast<int>(listParams->size())));
    Object().Transform().SetLocalAngles(angles);
  }

  engine::Setting<std::vector<float>> listParams{this, "listParams"};  // degrees
};

}  // namespace ui
