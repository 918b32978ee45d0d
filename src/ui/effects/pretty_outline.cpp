/*
 * Spreads the offsets of the outline copies evenly around a circle. With 4 copies they are 90
 * degrees apart, starting along y.
 */
#include "ui/effects/pretty_outline.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

namespace ui {

void PrettyOutline::ModifyMesh(engine::UiMesh& mesh) {
  std::vector<glm::vec2> circle;
  for (int i = 0; i < copyCount; ++i) {
    const float angle = glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(copyCount);
    circle.push_back(glm::vec2(std::sin(angle), std::cos(angle)) * EffectDistance());
  }
  AddCopies(mesh, circle);
}

}  // namespace ui
