#include "features/gvg/field/input/user_input.h"

#include <algorithm>

#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {
namespace {

UserInput::Hits HitsAt(glm::vec2 point) {
  const auto* const camera = engine::Camera::Main();
  return camera ? engine::RaycastAll(camera->ScreenToRay(point), engine::kAnyLength, engine::kAllLayers,
                                     engine::Triggers::Ignored)
                : UserInput::Hits();
}

}  // namespace

std::optional<glm::vec3> UserInput::PointOfField(const Hits& hits) {
  const auto ground = std::ranges::find(
      hits, kFieldTapName, [](const engine::Hit& hit) { return std::string_view(hit.collider->Object().Name()); });
  return ground == hits.end() ? std::nullopt : std::optional(ground->point);
}

void UserInput::OnPointerClick(engine::PointerEvent& event) {
  const auto hits = isTypeLock ? Hits() : HitsAt(event.position);
  if (!hits.empty()) taps.OnNext(hits);
}

void UserInput::OnDrag(engine::PointerEvent& event) {
  if (isTypeLock) return;
  if (const auto point = PointOfField(HitsAt(event.position))) drags.OnNext(*point);
}

}  // namespace gvg
