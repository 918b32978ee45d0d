// An image from a downloadable bundle. The latest request counts, and a picture that wasn't loaded yet fades in.

#pragma once

#include "assets/loaders/asset_loader.h"
#include "engine/ui/image.h"

namespace ui {

class AssetBundleImage : public engine::RawImage {
 public:
  // Needed only for pictures that aren't in downloadable bundles.
  void SetAssetLoader(assets::AssetLoader<engine::Texture> value) { loader = std::move(value); }
  void SetAssetPath(const assets::AssetPath& path);  // an empty path removes the picture
  void SetImage(engine::TexturePtr image);
  void ClearImage();

  // These settings apply to the next picture.
  void SetImageColor(const engine::Color& value) { imageColor = value; }
  void SetIsNativeSize(bool value) { isSetNativeSize = value; }

  bool IsLoading() const { return isLoading; }

 private:
  void Created() override;
  void Apply(engine::TexturePtr image);
  void SetOpacity(float alpha);

  assets::AssetLoader<engine::Texture> loader;
  engine::Color imageColor = engine::kWhite;
  bool isSetNativeSize = false;
  bool isLoading = false;
  rx::SerialDisposable loading;
};

}  // namespace ui
