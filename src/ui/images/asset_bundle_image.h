// A picture from a downloadable bundle. The latest request wins; a picture that comes late fades in.

#pragma once

#include "assets/loaders/asset_loader.h"
#include "engine/ui/image.h"

namespace ui {

class AssetBundleImage : public engine::RawImage {
 public:
  // Only for pictures from elsewhere than the downloadable bundles.
  void SetAssetLoader(assets::AssetLoader<engine::Texture> value) { loader = std::move(value); }
  void SetAssetPath(const assets::AssetPath& path);  // the empty path clears the picture
  void SetImage(engine::TexturePtr image);
  void ClearImage();

  // These take effect with the next picture.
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
