#include "ui/followers/scale_to_fit.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/box.h"
#include "engine/ui/rect_transform.h"

namespace ui {

void ScaleToFit::Created() { engine::RectTransform::Of(Object()).SetPivot({0, 0.5f}); }

void ScaleToFit::LateUpdate() {
  const float wanted = engine::WantedSize(Object(), engine::Axis::Horizontal);
  const float room = engine::RectTransform::Of(*Object().Parent()).Size().x;
  const float scale = room > 0 && wanted > room ? room / wanted : 1;
  Object().Transform().SetLocalScale(glm::vec3(scale));
}

}  // namespace ui
