// A request to the loading manager, for whoever made it. Copies are the same request; dropping them ends nothing.
//
//   const auto request = AsyncLoadingManager::Instance().Request({.dataPath = "790000000", .names = {"map"}});
//   co_await request;                                        // until it is done, with the data or without
//   Show(request.GetData<engine::Texture>());
//   request.Dispose();

#pragma once

#include "assets/loading/loaded_asset.h"
#include "engine/task/task.h"

namespace assets {

struct Slot;

class AsyncLoadingRequest {
 public:
  AsyncLoadingRequest() = default;  // for nothing: done, without data
  explicit AsyncLoadingRequest(std::shared_ptr<Slot> slot) : slot(std::move(slot)) {}

  // On its way, and not cancelled.
  bool IsExistRequest() const;
  // Whether there is no more to wait for: what was loaded is still held, or may be missing.
  bool IsExistData() const;

  // What it asked for, or the first of it; none if that is missing or was released.
  template <class T>
  std::shared_ptr<const T> GetData() const {
    const auto asset = GetAsset();
    return asset ? asset->As<T>() : nullptr;
  }

  // Cancels it.
  void ClearRequest() const;
  // Releases what it loaded. Others may still hold the same.
  void ClearLoadedData() const;
  void Dispose() const;

  auto operator co_await() const { return Done().operator co_await(); }
  // The same without a coroutine; at once if it is done.
  rx::Disposable OnDone(std::function<void()> then) const { return Done().OnDone(std::move(then)); }

 private:
  std::shared_ptr<LoadedAsset> GetAsset() const;
  engine::Task<> Done() const;

  std::shared_ptr<Slot> slot;
};

}  // namespace assets
