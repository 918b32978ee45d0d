/*
 * Starts an optional, asynchronous load of named assets from a bundle into the cache.
 */
#include "figures/data/bundle_request.h"

#include "figures/data/prefab.h"

namespace figures {

// The request reads the member bundle, so bundle must stay declared before it.
BundleRequest::BundleRequest(std::string bundleName, std::vector<std::string> names, assets::CacheLevel level)
    : bundle(std::move(bundleName)),
      request(assets::AsyncLoadingManager::Instance().Request(
          {.dataPath = bundle,
           .names = std::move(names),
           .scope = assets::Scope::Cache,
           .cacheLevel = level,
           .option = assets::Option::Async | assets::Option::Optional})) {
  RegisterFigureComponents();
}

}  // namespace figures
