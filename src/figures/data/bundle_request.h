// Assets of one downloadable bundle that may be missing or broken without stopping the game.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/log.h"

namespace figures {

// Starts loading at once; its destruction cancels the load or releases the assets.
class BundleRequest {
 public:
  // Without names the bundle itself is kept open.
  BundleRequest(std::string bundle, std::vector<std::string> names,
                assets::CacheLevel level = assets::CacheLevel::Default);
  ~BundleRequest() { request.Dispose(); }
  BundleRequest(const BundleRequest&) = delete;
  BundleRequest& operator=(const BundleRequest&) = delete;

  auto operator co_await() const { return request.operator co_await(); }

  // Null if it is missing; a broken one is logged too. The result outlives the request.
  template <class T>
  std::shared_ptr<const T> Get(const std::string& name) const {
    try {
      return assets::AsyncLoadingManager::Instance().GetData<T>(bundle, name);
    } catch (const engine::FormatError& error) {
      engine::LogError(assets::MakeKey(bundle, name) + " is broken: " + error.what());
      return nullptr;
    }
  }

 private:
  std::string bundle;
  assets::AsyncLoadingRequest request;
};

}  // namespace figures
