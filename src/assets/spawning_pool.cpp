#include "assets/spawning_pool.h"

#include <algorithm>
#include <numeric>
#include <span>
#include <utility>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/per_loop.h"
#include "engine/scene/instantiate.h"
#include "engine/scene/layers.h"
#include "engine/scene/scenes.h"
#include "engine/text/format.h"

namespace assets {
namespace {

using engine::Format;
using engine::SceneObject;

struct Pools {
  SpawningPool scene, resident{true};
  rx::CompositeDisposable watch;

  Pools() {
    // An empty scene is loaded between two others; ignore it.
    watch << engine::Scenes::ObserveUnloaded().Subscribe([this](const std::string& name) {
      if (name != "empty") scene.Clear();
    });
  }
};

void Check(const std::string& key) {
  if (key.empty()) throw engine::ArgumentError("key is null or empty", "key");
}

template <class Handles>
void DestroyAll(const Handles& objects) {
  for (const auto& object : objects) {
    if (object) object->Destroy();
  }
}

}  // namespace

SpawningPool& SpawningPool::Scene() { return engine::PerLoop<Pools>().scene; }
SpawningPool& SpawningPool::Resident() { return engine::PerLoop<Pools>().resident; }

SpawningPool::Kind* SpawningPool::Find(const std::string& key) {
  const auto found = kinds.find(key);
  return found == kinds.end() ? nullptr : &found->second;
}

void SpawningPool::AddPrefab(const std::string& key, const SceneObject& original, std::function<void()> removed) {
  Check(key);
  if (ContainsKeyPrefab(key)) throw engine::ArgumentError(Format("{0} key is already in use", key), "key");
  Kind& kind = kinds[key];
  kind.original = original;
  kind.removed = std::move(removed);
}

bool SpawningPool::ContainsKeyPrefab(const std::string& key) const {
  Check(key);
  const auto found = kinds.find(key);
  return found != kinds.end() && found->second.original;
}

void SpawningPool::RemovePrefab(const std::string& key) {
  Check(key);
  if (const Kind* const kind = Find(key); kind && kind->removed) std::function(kind->removed)();
  ClearCache(key);
  kinds.erase(key);
}

void SpawningPool::RemoveAllPrefabs() {
  while (!kinds.empty()) RemovePrefab(std::string(kinds.begin()->first));
}

void SpawningPool::RemoveOrphans() {
  std::vector<std::string> orphans;
  for (const auto& [key, kind] : kinds) {
    const bool isInUse = std::ranges::any_of(kind.active, [](const Handle& copy) { return copy.Get() != nullptr; });
    if (!kind.original && !isInUse) orphans.push_back(key);
  }
  for (const auto& key : orphans) RemovePrefab(key);
}

SceneObject* SpawningPool::Spawn(const std::string& key, SceneObject* parent, bool changeParent, int layer) {
  Check(key);
  Kind* const kind = Find(key);
  SceneObject* object = kind ? TakeCached(*kind, key, parent, changeParent) : nullptr;
  if (!object && kind && kind->original) object = &engine::Instantiate(*kind->original, parent);
  if (!object) {
    engine::LogError(Format("prefab not found. key:{0}", key));
    return nullptr;
  }
  kind->active.push_back(object);
  keys[object] = {object, key};
  if (changeParent || !object->IsActive())
    object->SetActive(true);
  else if (layer >= 0)
    object->SetLayer(layer);
  return object;
}

SceneObject* SpawningPool::TakeCached(Kind& kind, const std::string& key, SceneObject* parent, bool changeParent) {
  while (!kind.cached.empty()) {
    SceneObject* const object = kind.cached.back().Get();
    kind.cached.pop_back();
    if (object) {
      if (changeParent) object->SetParent(parent);
      return object;
    }
    engine::LogError(Format("cached object is null. key:{0}, index:{1}", key, kind.cached.size()));
  }
  return nullptr;
}

bool SpawningPool::ReturnToCache(SceneObject& object, bool changeParent) {
  const auto found = keys.find(&object);
  if (found == keys.end() || found->second.object != &object) return false;
  Kind& kind = kinds.at(found->second.key);
  std::erase(kind.active, found->second.object);
  keys.erase(found);
  PutAway(kind, object, nullptr, changeParent);
  return true;
}

void SpawningPool::PutAway(Kind& kind, SceneObject& object, SceneObject* parent, bool changeParent) {
  kind.cached.push_back(object);
  if (changeParent)
    object.SetActive(false);
  else
    object.SetLayer(engine::Layer("Unused"));
  if (changeParent || parent) object.SetParent(parent);
  if (isResident && !object.Parent()) object.DontDestroyOnLoad();
}

std::vector<SpawningPool::Handle> SpawningPool::TakeActive(const std::string& key) {
  auto objects = std::exchange(kinds.at(key).active, {});
  std::erase_if(keys, [&](const auto& entry) { return entry.second.key == key; });
  std::erase_if(objects, [](const Handle& object) { return !object; });
  return objects;
}

void SpawningPool::RecycleActiveObjects(const std::string& key) {
  Kind* const kind = Find(key);
  if (!kind) return;
  for (const auto& object : TakeActive(key)) PutAway(*kind, *object, nullptr, true);
}

void SpawningPool::RecycleAllActiveObjects() {
  for (const auto& [key, kind] : kinds) RecycleActiveObjects(key);
}

void SpawningPool::CreateCache(const std::string& key, int count, SceneObject* parent) {
  Kind* const kind = Find(key);
  if (!kind || !kind->original) return engine::LogError(Format("prefab not found. key:{0}", key));
  for (int i = 0; i < count; ++i) PutAway(*kind, engine::Instantiate(*kind->original), parent, true);
}

void SpawningPool::ResetCacheNum(const std::string& key, int count) {
  const int surplus = GetCacheNum(key) - std::max(count, 0);
  if (surplus < 0) return CreateCache(key, -surplus);
  Kind* const kind = Find(key);
  if (!kind) return;
  const auto end = kind->cached.begin() + surplus;
  DestroyAll(std::span(kind->cached.begin(), end));
  kind->cached.erase(kind->cached.begin(), end);
}

int SpawningPool::GetCacheNum(const std::string& key) const {
  const auto found = kinds.find(key);
  return found == kinds.end() ? 0 : static_cast<int>(found->second.cached.size());
}

void SpawningPool::ClearCache(const std::string& key) {
  Kind* const kind = Find(key);
  if (!kind) return;
  DestroyAll(std::exchange(kind->cached, {}));
  DestroyAll(TakeActive(key));
}

void SpawningPool::Clear() { RemoveAllPrefabs(); }

int SpawningPool::CacheCount() const {
  return std::accumulate(kinds.begin(), kinds.end(), 0,
                         [](int sum, const auto& kind) { return sum + static_cast<int>(kind.second.cached.size()); });
}

}  // namespace assets
