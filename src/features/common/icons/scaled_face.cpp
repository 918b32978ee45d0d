/*
 * Scales a widget evenly to the largest size that fits inside its parent.
 */
#include "features/common/icons/scaled_face.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace common {

void ScaledFace::Arrange(engine::Axis axis) {
  if (axis != engine::Axis::Vertical) return;  // the last pass: both sizes are known
  const glm::vec2 room = engine::RectTransform::Of(*Object().Parent()).Size(), size = Rectangle().Size();
  // A side without a size yet would give a scale of 0 or a division by 0.
  if (std::min({room.x, room.y, size.x, size.y}) <= 0) return;
  // A face of 128 by 128 in a room of 96 by 128 gets min(0.75, 1) = 0.75.
  const float scale = std::min(room.x / size.x, room.y / size.y);
  Object().Transform().SetLocalScale({scale, scale, 1});
}

}  // namespace common
