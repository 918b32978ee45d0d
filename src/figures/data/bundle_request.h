// Loads assets from a downloadable bundle, where they may be missing or invalid.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/log.h"

namespace figures {

// Starts loading at once. Destroying the request cancels it or releases the assets.
class BundleRequest {
 public:
  // Without names, the bundle itself stays open.
  BundleRequest(std::string bundle, std::vector<std::string> names,
                assets::CacheLevel level = assets::CacheLevel::Default);
  ~BundleRequest() { request.Dispose(); }
  BundleRequest(const BundleRequest&) = delete;
  BundleRequest& operator=(const BundleRequest&) = delete;

  auto operator co_await() const { return request.operator co_await(); }

  // Null if the asset is missing or invalid; the latter is logged. The result may outlive the request.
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
