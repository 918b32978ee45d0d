// Keeps what is dear to load, such as models, for whoever needs it next. Holding a content keeps it; one that nobody
// holds stays until a new one needs its room.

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

  // In units of whatever the contents are measured by. More is kept while all of it is held.
  explicit CacheResourceProvider(int maxCapacity) : maxCapacity(maxCapacity) {}

  // The content that is kept under the key, or a new one that takes so many units.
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
  // Also those that nobody holds.
  std::vector<Content> Contents() const {
    std::vector<Content> contents;
    for (const auto& [key, entry] : entries) contents.push_back(entry.content);
    return contents;
  }
  // For logs: a line for each content.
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

  // In the order of the map, whatever their size and age.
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
