#include "ui/dialogs/dialog_spawners.h"

#include "assets/spawning_pool.h"
#include "engine/scene/instantiate.h"

namespace ui {
namespace {

using engine::Component;
using engine::SceneObject;

// Use the resident pool: the scene's pool is emptied only when the next scene is already loading, which may have opened
// a new dialog.
assets::SpawningPool& Pool() { return assets::SpawningPool::Resident(); }

SceneObject* FromPool(const Component& original, SceneObject& parent) {
  auto& pool = Pool();
  const std::string key = "dialog " + std::to_string(reinterpret_cast<uintptr_t>(&original));
  if (!pool.ContainsKeyPrefab(key)) {
    pool.RemovePrefab(key);  // copies of a destroyed original with the same address
    pool.RemoveOrphans();    // copies for dialogs of the previous scene
    pool.AddPrefab(key, original.Object());
  }
  return pool.Spawn(key, &parent);
}

}  // namespace

constinit const DialogSpawner ObjectPooling{&FromPool, [](SceneObject& view) { Pool().ReturnToCache(view); }};

constinit const DialogSpawner NoObjectPooling{
    [](const Component& original, SceneObject& parent) { return &engine::Instantiate(original.Object(), &parent); },
    [](SceneObject& view) { view.Destroy(); }};

constinit const DialogSpawner ActiveSwitching{[](const Component& original, SceneObject&) {
                                                original.Object().SetActive(true);
                                                return &original.Object();
                                              },
                                              [](SceneObject& view) { view.SetActive(false); }};

}  // namespace ui
