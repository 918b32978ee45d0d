// Creates the views of dialogs and releases them afterwards.

#pragma once

namespace engine {
class Component;
class SceneObject;
}  // namespace engine

namespace ui {

struct DialogSpawner {
  // Creates the view's object under a parent; returns null if that is impossible.
  engine::SceneObject* (*spawn)(const engine::Component& original, engine::SceneObject& parent);
  void (*destroy)(engine::SceneObject& view);
};

// Reuses the view of an earlier dialog with the same original. A scene change destroys it.
extern const DialogSpawner ObjectPooling;
// Creates a new copy for each dialog.
extern const DialogSpawner NoObjectPooling;
// Shows the original itself in its place.
extern const DialogSpawner ActiveSwitching;

}  // namespace ui
