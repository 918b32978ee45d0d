// The loading manager's assets by scope and level, with reference counts.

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

// An asset in one scope and level, with the number of requests that refer to it.
struct Loaded {
  std::string key;
  Scope scope;
  CacheLevel cacheLevel;
  std::shared_ptr<LoadedAsset> asset;  // null if the bundle itself was requested
  std::shared_ptr<const OpenBundle> bundle;
  int referenceCount = 0;  // 0 after it was cleared
};
using LoadedPtr = std::shared_ptr<Loaded>;

class LoadedData {
 public:
  using Level = std::unordered_map<std::string, LoadedPtr>;

  // Adds an asset, or a reference to an existing one.
  LoadedPtr Add(Loaded loaded);
  // Removes a reference.
  void Release(Loaded& loaded);

  // Null if there is none.
  LoadedPtr Find(Scope scope, CacheLevel level, const std::string& key) const;
  const Level& At(Scope scope, CacheLevel level) const;
  void Clear(Scope scope, CacheLevel level);
  void Clear(Scope scope);
  void Clear();
  // Makes the next scene's assets those of the current one.
  void Resolve();

 private:
  std::map<std::pair<Scope, CacheLevel>, Level> levels;
};

}  // namespace assets
