// Keeps the latest reply of a type, so that screens that open later needn't request it again.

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
  // Also remembers the scene that sent the request. An empty name keeps the previous one.
  void StoreWithSceneName(Result result, const std::string& sceneName) {
    Store(std::move(result));
    if (!sceneName.empty()) lastSceneName = sceneName;
  }
  void Clear() { Store(nullptr); }
  void ClearLastSceneName() { lastSceneName.clear(); }

  // Null before the first reply.
  const Result& Value() const { return cache.Value(); }
  rx::Observable<Result> ObserveChanged() const { return cache; }
  const std::string& GetLastSceneName() const { return lastSceneName; }

 private:
  rx::ReactiveProperty<Result> cache;
  std::string lastSceneName;
};

}  // namespace net
