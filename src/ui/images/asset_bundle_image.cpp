#include "ui/images/asset_bundle_image.h"

#include "engine/log.h"
#include "ui/adapters/fade_in_after_loaded.h"

namespace ui {

void AssetBundleImage::Created() {
  if (!Texture()) SetOpacity(0);
}

void AssetBundleImage::SetAssetPath(const assets::AssetPath& path) {
  ClearImage();
  if (path == assets::AssetPath()) return;

  isLoading = true;
  loading = FadeInAfterLoaded(loader.Load(path), AsOpacityWritable(*this))
                .Subscribe([this](const engine::TexturePtr& image) { Apply(image); },
                           [path](std::exception_ptr) {
                             engine::LogWarning("Texture is missing. (task: " + path.ToString() + ")");
                           });
}

void AssetBundleImage::SetImage(engine::TexturePtr image) {
  ClearImage();
  if (!image) {
    engine::LogWarning("texture is missing. (in AssetBundleImage::SetImage) (path: " + Object().Path() + ")");
    return;
  }
  Apply(std::move(image));
}

void AssetBundleImage::ClearImage() {
  loading.Clear();
  isLoading = false;
  SetTexture(nullptr);
  SetOpacity(0);
}

void AssetBundleImage::Apply(engine::TexturePtr image) {
  isLoading = false;
  SetTexture(std::move(image));
  if (isSetNativeSize) SetNativeSize();
  SetOpacity(1);
}

void AssetBundleImage::SetOpacity(float alpha) { SetColor({imageColor.r, imageColor.g, imageColor.b, alpha}); }

}  // namespace ui
