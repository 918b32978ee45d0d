#include "ui/dialogs/dialog_spawners.h"

#include "assets/spawning_pool.h"
#include "engine/scene/instantiate.h"

namespace ui {
namespace {

using engine::Component;
using engine::SceneObject;

// Not the scene's: it is emptied only after the next scene has begun to load, when a new dialog may be open.
assets::SpawningPool& Pool() { return assets::SpawningPool::Resident(); }

SceneObject* FromPool(const Component& original, SceneObject& parent) {
  auto& pool = Pool();
  const std::string key = "dialog " + std::to_string(reinterpret_cast<uintptr_t>(&original));
  if (!pool.ContainsKeyPrefab(key)) {
    pool.RemovePrefab(key);  // copies of an earlier original at this address
    pool.RemoveOrphans();    // those of the last scene's dialogs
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
