// Where the view of a dialog comes from, and what becomes of it afterwards.

#pragma once

namespace engine {
class Component;
class SceneObject;
}  // namespace engine

namespace ui {

struct DialogSpawner {
  // Gives the view's object a place under the parent; none if there can't be one.
  engine::SceneObject* (*spawn)(const engine::Component& original, engine::SceneObject& parent);
  void (*destroy)(engine::SceneObject& view);
};

// Takes a used view of the same original where there is one. A change of scenes destroys the view.
extern const DialogSpawner ObjectPooling;
// A copy for this dialog alone.
extern const DialogSpawner NoObjectPooling;
// Shows the original itself, where it stands.
extern const DialogSpawner ActiveSwitching;

}  // namespace ui
