// Caches content that is expensive to load, such as models. Content without references stays until newer content needs
// its space.

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/collections/ordered_map.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"

namespace assets {

template <class T>
class CacheResourceProvider {
 public:
  using Content = std::shared_ptr<T>;

  // The capacity is in any unit that fits the content. It may be exceeded while all content has references.
  explicit CacheResourceProvider(int maxCapacity) : maxCapacity(maxCapacity) {}

  // Returns the content with that key, or creates it with a size of `capacity` units.
  Content GetOrCreate(const std::string& key, int capacity, const std::function<Content()>& create) {
    if (const Entry* kept = entries.Find(key)) return kept->content;
    const Content content = create();
    if (entries.Contains(key)) throw engine::ArgumentError("Cache key already exists. key:" + key + ".", "key");
    ReleaseWhile([&] { return currentCapacity + capacity > maxCapacity; });
    if (currentCapacity + capacity > maxCapacity)
      engine::LogError(engine::Format("CacheResourceProvider<{0}> Insufficient capacity {1}. (key: {2})",
                                      engine::TypeName<T>(), capacity, key));
    entries.Set(key, {content, capacity});
    currentCapacity += capacity;
    return content;
  }

  void ReleaseUnused() {
    ReleaseWhile([] { return true; });
  }

  bool Contains(const std::string& key) const { return entries.Contains(key); }
  int CurrentCapacity() const { return currentCapacity; }
  int MaxCapacity() const { return maxCapacity; }
  // Includes content without references.
  std::vector<Content> Contents() const {
    std::vector<Content> contents;
    for (const auto& [key, entry] : entries) contents.push_back(entry.content);
    return contents;
  }
  // For logs: lists each content on its own line.
  std::string ToString() const {
    std::string lines;
    for (const auto& [key, entry] : entries)
      lines += engine::Format("key:{0} cap:{1} refs:{2}\n", key, entry.capacity, entry.content.use_count() - 1);
    return lines;
  }

 private:
  struct Entry {
    Content content;
    int capacity = 0;
  };

  // Releases unused content in the order of the map, regardless of size and age, while `isRoomWanted` returns true.
  template <class Condition>
  void ReleaseWhile(Condition isRoomWanted) {
    for (const auto& [key, entry] : entries) {
      if (!isRoomWanted()) return;
      if (entry.content.use_count() > 1) continue;
      currentCapacity -= entry.capacity;
      entries.Remove(std::string(key));
    }
  }

  engine::OrderedMap<std::string, Entry> entries;
  int currentCapacity = 0;
  const int maxCapacity;
};

}  // namespace assets
