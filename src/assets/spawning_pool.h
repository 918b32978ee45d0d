// Copies of scene objects that are used again and again: effects, labels, rows, dialogs. Who is done with one gives it
// back instead of destroying it.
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
  // Is emptied with every change of scenes; that destroys what is still in use, wherever it stands.
  static SpawningPool& Scene();
  // Keeps its objects through all scenes.
  static SpawningPool& Resident();

  explicit SpawningPool(bool isResident = false) : isResident(isResident) {}

  // `original` is copied when nothing is there to be used again. A key is taken as long as its original lives.
  void AddPrefab(const std::string& key, const engine::SceneObject& original, std::function<void()> removed = {});
  bool ContainsKeyPrefab(const std::string& key) const;
  // Destroys all copies too.
  void RemovePrefab(const std::string& key);
  void RemoveAllPrefabs();
  // Removes those whose original is gone, unless a copy is still in use.
  void RemoveOrphans();

  // The copy that came back last, or a new one; none if the key is unknown. Who spawns and returns without changing the
  // parent saves the work of moving and waking it: meanwhile it only waits in the layer "Unused".
  engine::SceneObject* Spawn(const std::string& key, engine::SceneObject* parent = nullptr, bool changeParent = true,
                             int layer = kKeepLayer);
  static constexpr int kKeepLayer = -1;
  // False if it isn't from here, or came back before.
  bool ReturnToCache(engine::SceneObject& object, bool changeParent = true);
  // Takes back all that are in use.
  void RecycleActiveObjects(const std::string& key);
  void RecycleAllActiveObjects();

  // Makes copies in advance, or lets the oldest ones go, until so many wait.
  void CreateCache(const std::string& key, int count, engine::SceneObject* parent = nullptr);
  void ResetCacheNum(const std::string& key, int count);
  int GetCacheNum(const std::string& key) const;
  // Destroys the copies of a key, waiting or in use.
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
    std::vector<Handle> cached, active;  // the newest last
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
