/*
 * Counts the references to loaded assets, sorted by scope and cache level. Requests share the
 * Loaded objects with the levels. Clearing a level therefore empties each object first, and
 * whoever still has one sees a count of 0 and no asset.
 */
#include "assets/loading/loaded_data.h"

namespace assets {
namespace {

void LetGo(Loaded& loaded) {
  loaded.referenceCount = 0;
  loaded.asset.reset();
  loaded.bundle.reset();
}

void LetGo(const LoadedData::Level& level) {
  for (const auto& [key, loaded] : level) LetGo(*loaded);
}

}  // namespace

LoadedPtr LoadedData::Add(Loaded loaded) {
  LoadedPtr& held = levels[{loaded.scope, loaded.cacheLevel}][loaded.key];
  // A key that is already there keeps its first asset and gains a reference: adding it twice gives
  // a count of 2.
  if (!held) held = std::make_shared<Loaded>(std::move(loaded));
  ++held->referenceCount;
  return held;
}

void LoadedData::Release(Loaded& loaded) {
  // The count is already 0 if a Clear came first.
  if (loaded.referenceCount == 0 || --loaded.referenceCount > 0) return;
  LetGo(loaded);
  // Erasing may destroy `loaded`, so its key is copied.
  levels.at({loaded.scope, loaded.cacheLevel}).erase(std::string(loaded.key));
}

LoadedPtr LoadedData::Find(Scope scope, CacheLevel level, const std::string& key) const {
  const Level& there = At(scope, level);
  const auto found = there.find(key);
  return found == there.end() ? nullptr : found->second;
}

const LoadedData::Level& LoadedData::At(Scope scope, CacheLevel level) const {
  static const Level none;
  const auto found = levels.find({scope, level});
  return found == levels.end() ? none : found->second;
}

void LoadedData::Clear(Scope scope, CacheLevel level) {
  const auto found = levels.find({scope, level});
  if (found == levels.end()) return;
  LetGo(found->second);
  levels.erase(found);
}

void LoadedData::Clear(Scope scope) {
  std::erase_if(levels, [scope](const auto& entry) {
    if (entry.first.first != scope) return false;
    LetGo(entry.second);
    return true;
  });
}

void LoadedData::Clear() {
  for (const auto& [place, level] : levels) LetGo(level);
  levels.clear();
}

void LoadedData::Resolve() {
  // The current scope must be empty before the levels of the next scene move into it. Each Loaded
  // gets its new scope too, as Release uses it to find the level.
  Clear(Scope::Current);
  std::map<std::pair<Scope, CacheLevel>, Level> next;
  for (auto& [place, level] : levels) {
    const Scope scope = place.first == Scope::NextScene ? Scope::Current : place.first;
    for (const auto& [key, loaded] : level) loaded->scope = scope;
    next[{scope, place.second}] = std::move(level);
  }
  levels = std::move(next);
}

}  // namespace assets
