// What the loading manager holds, and for how long.

#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>

#include "assets/loading/asset_request.h"
#include "assets/loading/loaded_asset.h"
#include "assets/loading/open_bundles.h"

namespace assets {

// One thing in one scope and level, held by so many requests.
struct Loaded {
  std::string key;
  Scope scope;
  CacheLevel cacheLevel;
  std::shared_ptr<LoadedAsset> asset;  // none for a bundle that was asked for itself
  std::shared_ptr<const OpenBundle> bundle;
  int referenceCount = 0;  // 0 once it was cleared
};
using LoadedPtr = std::shared_ptr<Loaded>;

class LoadedData {
 public:
  using Level = std::unordered_map<std::string, LoadedPtr>;

  // One more request holds it.
  LoadedPtr Add(Loaded loaded);
  // One less.
  void Release(Loaded& loaded);

  // None if nothing is held there.
  LoadedPtr Find(Scope scope, CacheLevel level, const std::string& key) const;
  const Level& At(Scope scope, CacheLevel level) const;
  void Clear(Scope scope, CacheLevel level);
  void Clear(Scope scope);
  void Clear();
  // The next scene is the current one from now on.
  void Resolve();

 private:
  std::map<std::pair<Scope, CacheLevel>, Level> levels;
};

}  // namespace assets
