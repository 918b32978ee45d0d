// Pools of scene objects that are reused, such as effects, labels, rows and dialogs. Return a copy instead of
// destroying it:
//
//   pool.AddPrefab("damage", label->Object());
//   engine::SceneObject* shown = pool.Spawn("damage", &canvas);
//   pool.ReturnToCache(*shown);

#pragma once

#include <functional>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/scene/scene_object.h"

namespace assets {

class SpawningPool {
 public:
  // This pool is emptied when the scene changes, which also destroys copies in use.
  static SpawningPool& Scene();
  // This pool keeps its objects when the scene changes.
  static SpawningPool& Resident();

  explicit SpawningPool(bool isResident = false) : isResident(isResident) {}

  // Registers an original, which is copied when no returned copy is available. The key is in use as long as the
  // original exists.
  void AddPrefab(const std::string& key, const engine::SceneObject& original, std::function<void()> removed = {});
  bool ContainsKeyPrefab(const std::string& key) const;
  // Also destroys all copies.
  void RemovePrefab(const std::string& key);
  void RemoveAllPrefabs();
  // Removes prefabs whose original was destroyed, unless a copy is still in use.
  void RemoveOrphans();

  // Returns the copy that was returned last, or a new one; null if the key is unknown. If copies are returned without
  // changing their parent, they stay active in the layer "Unused", which saves the cost of moving and activating them.
  engine::SceneObject* Spawn(const std::string& key, engine::SceneObject* parent = nullptr, bool changeParent = true,
                             int layer = kKeepLayer);
  static constexpr int kKeepLayer = -1;
  // Returns false if the object isn't from this pool or was already returned.
  bool ReturnToCache(engine::SceneObject& object, bool changeParent = true);
  // Returns all copies in use to the pool.
  void RecycleActiveObjects(const std::string& key);
  void RecycleAllActiveObjects();

  // Creates or destroys copies until `count` of them are available; the oldest are destroyed first.
  void CreateCache(const std::string& key, int count, engine::SceneObject* parent = nullptr);
  void ResetCacheNum(const std::string& key, int count);
  int GetCacheNum(const std::string& key) const;
  // Destroys all copies of a key, including those in use.
  void ClearCache(const std::string& key);
  void Clear();

  int PrefabCount() const { return static_cast<int>(kinds.size()); }
  int CacheCount() const;
  int ActiveCount() const { return static_cast<int>(keys.size()); }

 private:
  using Handle = engine::Weak<engine::SceneObject>;
  struct Kind {
    engine::Weak<const engine::SceneObject> original;
    std::function<void()> removed;
    std::vector<Handle> cached, active;  // newest last
  };
  struct InUse {
    Handle object;
    std::string key;
  };

  Kind* Find(const std::string& key);
  engine::SceneObject* TakeCached(Kind& kind, const std::string& key, engine::SceneObject* parent, bool changeParent);
  void PutAway(Kind& kind, engine::SceneObject& object, engine::SceneObject* parent, bool changeParent);
  std::vector<Handle> TakeActive(const std::string& key);

  const bool isResident;
  std::map<std::string, Kind> kinds;
  std::unordered_map<const engine::SceneObject*, InUse> keys;
};

}  // namespace assets
