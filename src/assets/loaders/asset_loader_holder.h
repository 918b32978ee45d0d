// Holds a view's asset loader, which may be set after the first request or replaced later. Requests wait for a loader,
// and are repeated with the next one:
//
//   void IconView::SetAssetLoader(assets::AssetLoader<engine::Texture> loader) { loaders.Replace(std::move(loader)); }
//   …
//   loading = loaders.ToAssetLoader().Load(path).Subscribe(…);

#pragma once

#include "assets/loaders/asset_loader.h"
#include "engine/rx/subject.h"

namespace assets {

template <class T>
class AssetLoaderHolder {
 public:
  void Replace(AssetLoader<T> loader) { loaders.OnNext(loader); }

  AssetLoader<T> ToAssetLoader() const {
    return AssetLoader<T>([loaders = loaders.Observe()](const AssetPath& path) {
      return loaders.SelectLatest([path](const AssetLoader<T>& loader) { return loader.Load(path); });
    });
  }

 private:
  rx::ReplaySubject<AssetLoader<T>> loaders{1};
};

}  // namespace assets
