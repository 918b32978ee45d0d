#include "ui/followers/trace_3d_object.h"

#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace ui {
namespace {

void PlaceAtViewportPoint(engine::SceneObject& widget, const glm::vec3& point) {
  const engine::Rect screen = engine::ScreenRect();
  widget.Transform().SetPosition({screen.x + point.x * screen.width, screen.y + point.y * screen.height, 0});
}

}  // namespace

void TransformUtil::UITrace3DObject(engine::SceneObject& widget, const engine::Camera& camera,
                                    const engine::SceneObject& target, const glm::vec3& offset) {
  PlaceAtViewportPoint(widget, camera.WorldToViewport(target.Transform().Position() + offset));
}

void TransformUtil::UITrace3DObject2(engine::SceneObject& widget, const engine::Camera& camera,
                                     const engine::SceneObject& target, const glm::vec3& offset) {
  PlaceAtViewportPoint(widget, camera.WorldToViewport(target.Transform().Position()) + offset);
}

void TransformUtil::KeepInParent(engine::SceneObject& widget) {
  const auto& parent = engine::RectTransform::Of(*widget.Parent());
  const glm::vec2 place = parent.FromScreen(widget.Transform().Position());
  const glm::vec2 way = parent.Rect().Clamp(place) - place;
  widget.Transform().SetPosition(widget.Transform().Position() + glm::vec3(way, 0));
}

}  // namespace ui
