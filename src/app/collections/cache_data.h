// A cache that creates a value at its first use:
//
//   CacheData<uint32_t, DungeonNames> names([](uint32_t stageId) { return DungeonNames(stageId); });

#pragma once

#include <functional>
#include <unordered_map>

namespace app {

template <class K, class V>
class CacheData {
 public:
  explicit CacheData(std::function<V(const K&)> make) : make(std::move(make)) {}

  // The reference is valid until Clear().
  const V& Get(const K& key) {
    const auto found = kept.find(key);
    return found != kept.end() ? found->second : kept.emplace(key, make(key)).first->second;
  }
  void Add(const K& key, V value) { kept.insert_or_assign(key, std::move(value)); }
  void Clear() { kept.clear(); }

 private:
  std::function<V(const K&)> make;
  std::unordered_map<K, V> kept;
};

}  // namespace app
