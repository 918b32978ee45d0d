// A small table of assets by name, such as the icons of a screen's categories.

#pragma once

#include <algorithm>
#include <vector>

#include "assets/loaders/asset_loader.h"
#include "engine/rx/sources.h"

namespace assets {

// T must have a name.
template <class T>
class AssetTable {
 public:
  using Asset = std::shared_ptr<const T>;

  explicit AssetTable(std::vector<Asset> assets) : assets(std::move(assets)) {}

  // Returns the first asset with that name, or null.
  Asset FindByName(std::string_view name) const {
    const auto found =
        std::ranges::find_if(assets, [name](const Asset& asset) { return asset && asset->name == name; });
    return found == assets.end() ? nullptr : *found;
  }

  // Returns a loader for views that load their pictures. It refers to the assets, not to the table.
  AssetLoader<T> ToAssetLoader() const {
    return AssetLoader<T>([table = *this](const AssetPath& path) {
      const std::string name = path.contentPath.value_or("");
      const Asset asset = table.FindByName(name);
      if (asset) return rx::Return(asset);
      return rx::Throw<Asset>(std::make_exception_ptr(AssetLoadingFailureError("Asset `" + name + "` is not found.")));
    });
  }

 private:
  std::vector<Asset> assets;
};

}  // namespace assets
