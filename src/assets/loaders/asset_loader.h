// Loads pictures and other assets for screens:
//
//   assets::AssetLoader<engine::Texture> icons;  // from downloadable bundles, the default
//   subscriptions << icons.Load(path).Subscribe([this](const auto& icon) { image->SetTexture(icon); });
//
// The asset stays loaded until the subscription is disposed. It is emitted at once if it is already loaded. A failure
// emits an AssetLoadingFailureError. Copies of a loader are equivalent.

#pragma once

#include "assets/loaders/asset_path.h"
#include "assets/loading/asset_request.h"
#include "assets/loading/async_loading_request.h"
#include "engine/errors.h"
#include "engine/rx/observable.h"

namespace assets {

struct AssetLoadingFailureError : engine::Error {
  using Error::Error;
};

template <class T>
class AssetLoader {
 public:
  using Asset = std::shared_ptr<const T>;
  using Function = std::function<rx::Observable<Asset>(const AssetPath& path)>;

  AssetLoader() : AssetLoader(AssetRequest()) {}
  // Loads with other options, such as another scope or cache level.
  explicit AssetLoader(AssetRequest pattern);
  // Loads from another source. `load` returns a stream that keeps the asset until it is disposed, so it doesn't
  // complete.
  explicit AssetLoader(Function load) : load(std::move(load)) {}

  rx::Observable<Asset> Load(const AssetPath& path) const { return load(path); }

 private:
  Function load;
};

// ---- Definitions.

AsyncLoadingRequest RequestAsset(AssetRequest pattern, const AssetPath& path);
// Keeps the sink alive together with the asset, as nothing more is emitted. Disposing the result releases both.
rx::Disposable WatchAsset(const AsyncLoadingRequest& request, Scope scope, std::shared_ptr<void> watcher);

template <class T>
AssetLoader<T>::AssetLoader(AssetRequest pattern) {
  load = [pattern = std::move(pattern)](const AssetPath& path) {
    return rx::Observable<Asset>::Create([pattern, path](const rx::SinkPtr<Asset>& sink) {
      AsyncLoadingRequest request;
      try {
        request = RequestAsset(pattern, path);
      } catch (...) {
        return sink->OnError(std::current_exception());
      }
      sink->Owns(WatchAsset(request, pattern.scope, sink));
      sink->Owns(request.OnDone([sink, request, path] {
        Asset asset;
        try {
          asset = request.GetData<T>();
          if (!asset) throw AssetLoadingFailureError("Failed to load asset. (path: " + path.ToString() + ")");
        } catch (...) {
          return sink->OnError(std::current_exception());
        }
        sink->OnNext(asset);
      }));
    });
  };
}

}  // namespace assets
