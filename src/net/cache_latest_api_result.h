// The latest reply of a type, for screens that open later and needn't ask again.

#pragma once

#include <memory>
#include <string>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace net {

template <class T>
class CacheLatestApiResult : public app::Singleton<CacheLatestApiResult<T>> {
 public:
  using Result = std::shared_ptr<const T>;

  void Store(Result result) { cache.Set(std::move(result)); }
  // Also remembers in which scene it was asked for; an empty name leaves the one before.
  void StoreWithSceneName(Result result, const std::string& sceneName) {
    Store(std::move(result));
    if (!sceneName.empty()) lastSceneName = sceneName;
  }
  void Clear() { Store(nullptr); }
  void ClearLastSceneName() { lastSceneName.clear(); }

  // Null if there is none.
  const Result& Value() const { return cache.Value(); }
  rx::Observable<Result> ObserveChanged() const { return cache; }
  const std::string& GetLastSceneName() const { return lastSceneName; }

 private:
  rx::ReactiveProperty<Result> cache;
  std::string lastSceneName;
};

}  // namespace net
