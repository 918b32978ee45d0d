#include "ui/images/asset_bundle_image.h"

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/tween/tween.h"

namespace ui {

void AssetBundleImage::Created() {
  if (!Texture()) SetOpacity(0);
}

void AssetBundleImage::SetAssetPath(const assets::AssetPath& path) {
  ClearImage();
  if (path == assets::AssetPath()) return;

  isLoading = true;
  const auto frame = engine::FrameLoop::Current().Time().frame;
  loading = loader.Load(path).Subscribe(
      [this, frame](const engine::TexturePtr& image) {
        Apply(image, engine::FrameLoop::Current().Time().frame > frame);
      },
      [path](std::exception_ptr) { engine::LogWarning("Texture is missing. (task: " + path.ToString() + ")"); });
}

void AssetBundleImage::SetImage(engine::TexturePtr image) {
  ClearImage();
  if (!image) {
    engine::LogWarning("texture is missing. (in AssetBundleImage::SetImage) (path: " + Object().Path() + ")");
    return;
  }
  Apply(std::move(image), false);
}

void AssetBundleImage::ClearImage() {
  loading.Clear();
  fading.Clear();
  isLoading = false;
  SetTexture(nullptr);
  SetOpacity(0);
}

void AssetBundleImage::Apply(engine::TexturePtr image, bool fades) {
  constexpr double kFadeSeconds = 0.3;
  isLoading = false;
  SetTexture(std::move(image));
  if (isSetNativeSize) SetNativeSize();
  SetOpacity(1);
  if (!fades) return;
  fading = engine::Tween::FromTo(0.f, 1.f, kFadeSeconds, [this](float alpha) { SetOpacity(alpha); }).Play().Owned();
}

void AssetBundleImage::SetOpacity(float alpha) { SetColor({imageColor.r, imageColor.g, imageColor.b, alpha}); }

}  // namespace ui
