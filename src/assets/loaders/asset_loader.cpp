/*
 * Completes a loader's request pattern for one asset and ties the loaded asset to a subscription.
 */
#include "assets/loaders/asset_loader.h"

#include <algorithm>

#include "assets/loading/async_loading_manager.h"
#include "engine/io/ignore_case.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"

namespace assets {

AsyncLoadingRequest RequestAsset(AssetRequest pattern, const AssetPath& path) {
  if (!path.bundlePath || !path.contentPath) {
    engine::LogWarning("Asset path must not be empty. (path: " + path.ToString() + ")");
    return AsyncLoadingRequest();
  }
  std::string name = *path.contentPath;
  // Only the asset's name is converted to lower case; the bundle's path stays as it is.
  std::ranges::transform(name, name.begin(), engine::LowerAscii);
  pattern.dataPath = *path.bundlePath;
  pattern.names = {std::move(name)};
  // A missing asset then completes the request without data, which AssetLoader reports as an
  // AssetLoadingFailureError.
  pattern.option = pattern.option | Option::Optional;
  return AsyncLoadingManager::Instance().Request(std::move(pattern));
}

rx::Disposable WatchAsset(const AsyncLoadingRequest& request, Scope scope, std::shared_ptr<void> watcher) {
  engine::FrameLoop::Current().Keep(watcher);
  // Captures a raw pointer, because the watcher is the sink that owns this Disposable: a shared
  // one would be a cycle.
  return rx::Disposable([request, scope, watcher = watcher.get()] {
    // Assets in a cache or for the next scene are released with those instead.
    if (scope != Scope::Cache && scope != Scope::NextScene) request.Dispose();
    if (engine::FrameLoop::Exists()) engine::FrameLoop::Current().Release(watcher);
  });
}

}  // namespace assets
