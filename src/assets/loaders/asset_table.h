// A few assets that a screen brings along, such as the icons of its categories, found by their names.

#pragma once

#include <algorithm>
#include <vector>

#include "assets/loaders/asset_loader.h"
#include "engine/rx/sources.h"

namespace assets {

// T has a name.
template <class T>
class AssetTable {
 public:
  using Asset = std::shared_ptr<const T>;

  explicit AssetTable(std::vector<Asset> assets) : assets(std::move(assets)) {}

  // The first of that name, or none.
  Asset FindByName(std::string_view name) const {
    const auto found =
        std::ranges::find_if(assets, [name](const Asset& asset) { return asset && asset->name == name; });
    return found == assets.end() ? nullptr : *found;
  }

  // For views that load their pictures. The loader has the table's assets, not the table.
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
