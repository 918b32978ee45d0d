#include "ui/dialogs/dialog_spawners.h"

#include "assets/spawning_pool.h"
#include "engine/scene/instantiate.h"

namespace ui {
namespace {

using engine::Component;
using engine::SceneObject;

SceneObject* FromPool(const Component& original, SceneObject& parent) {
  auto& pool = assets::SpawningPool::Scene();
  const std::string key = "dialog " + std::to_string(reinterpret_cast<uintptr_t>(&original));
  if (!pool.ContainsKeyPrefab(key)) {
    pool.RemovePrefab(key);  // copies of an earlier original at this address
    pool.AddPrefab(key, original.Object());
  }
  return pool.Spawn(key, &parent);
}

}  // namespace

constinit const DialogSpawner ObjectPooling{
    &FromPool, [](SceneObject& view) { assets::SpawningPool::Scene().ReturnToCache(view); }};

constinit const DialogSpawner NoObjectPooling{
    [](const Component& original, SceneObject& parent) { return &engine::Instantiate(original.Object(), &parent); },
    [](SceneObject& view) { view.Destroy(); }};

constinit const DialogSpawner ActiveSwitching{[](const Component& original, SceneObject&) {
                                                original.Object().SetActive(true);
                                                return &original.Object();
                                              },
                                              [](SceneObject& view) { view.SetActive(false); }};

}  // namespace ui
