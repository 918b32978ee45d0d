// A handle to a request. Copies refer to the same request; destroying them has no effect.
//
//   const auto request = AsyncLoadingManager::Instance().Request({.dataPath = "790000000", .names = {"map"}});
//   co_await request;                                        // until it is done, with or without data
//   Show(request.GetData<engine::Texture>());
//   request.Dispose();

#pragma once

#include "assets/loading/loaded_asset.h"
#include "engine/task/task.h"

namespace assets {

struct Slot;

class AsyncLoadingRequest {
 public:
  AsyncLoadingRequest() = default;  // an empty request, which is done without data
  explicit AsyncLoadingRequest(std::shared_ptr<Slot> slot) : slot(std::move(slot)) {}

  // True while the request is running and not cancelled.
  bool IsExistRequest() const;
  // True if there is nothing left to wait for: the asset is loaded, or is allowed to be missing.
  bool IsExistData() const;

  // Returns the requested asset, or the first of several; null if it is missing or was released.
  template <class T>
  std::shared_ptr<const T> GetData() const {
    const auto asset = GetAsset();
    return asset ? asset->As<T>() : nullptr;
  }

  // Cancels the request.
  void ClearRequest() const;
  // Releases the loaded assets; other requests may still refer to them.
  void ClearLoadedData() const;
  void Dispose() const;

  auto operator co_await() const { return Done().operator co_await(); }
  // Calls `then` when the request is done, at once if it already is.
  rx::Disposable OnDone(std::function<void()> then) const { return Done().OnDone(std::move(then)); }

 private:
  std::shared_ptr<LoadedAsset> GetAsset() const;
  engine::Task<> Done() const;

  std::shared_ptr<Slot> slot;
};

}  // namespace assets
