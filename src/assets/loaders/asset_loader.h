// What screens get their pictures from, and whatever else they show:
//
//   assets::AssetLoader<engine::Texture> icons;  // from the downloadable bundles, as nearly every screen wants it
//   subscriptions << icons.Load(path).Subscribe([this](const auto& icon) { image->SetTexture(icon); });
//
// The asset stays loaded as long as the subscription lasts. If somebody holds it already it comes at once, else when it
// is there; what can't be loaded fails with an AssetLoadingFailureError. Copies of a loader are the same one.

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
  // In another scope or level, or otherwise unlike the usual way.
  explicit AssetLoader(AssetRequest pattern);
  // From elsewhere. The stream keeps the asset until it is no longer listened to, so it doesn't end.
  explicit AssetLoader(Function load) : load(std::move(load)) {}

  rx::Observable<Asset> Load(const AssetPath& path) const { return load(path); }

 private:
  Function load;
};

// ---- definitions

AsyncLoadingRequest RequestAsset(AssetRequest pattern, const AssetPath& path);
// Keeps whoever watches the asset, since that tells nothing more; releases both.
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
