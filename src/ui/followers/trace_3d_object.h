// Positions a widget above an object of the 3D scene. Call it after the camera has moved.

#pragma once

#include <glm/vec3.hpp>

namespace engine {
class Camera;
class SceneObject;
}  // namespace engine

namespace ui {

struct TransformUtil {
  // `offset` is in world units.
  static void UITrace3DObject(engine::SceneObject& widget, const engine::Camera& camera,
                              const engine::SceneObject& target, const glm::vec3& offset = {});
  // `offset` is relative to the screen's size.
  static void UITrace3DObject2(engine::SceneObject& widget, const engine::Camera& camera,
                               const engine::SceneObject& target, const glm::vec3& offset = {});
  // Moves the widget's pivot to the nearest point inside its parent's rectangle.
  static void KeepInParent(engine::SceneObject& widget);
};

}  // namespace ui
