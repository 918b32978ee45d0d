// Keeps a widget over an object of the 3D scene. Call it after the camera has moved.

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
  // `offset` is in shares of the screen.
  static void UITrace3DObject2(engine::SceneObject& widget, const engine::Camera& camera,
                               const engine::SceneObject& target, const glm::vec3& offset = {});
  // Moves a widget whose pivot has left its parent's rectangle to the nearest point inside.
  static void KeepInParent(engine::SceneObject& widget);
};

}  // namespace ui
