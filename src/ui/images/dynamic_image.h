// Shows the picture of the latest path, which a loader of the screen provides. Hidden without a picture.

#pragma once

#include "assets/loaders/asset_loader.h"
#include "engine/log.h"
#include "engine/ui/image.h"
#include "ui/adapters/fade_in_after_loaded.h"

namespace ui {

template <class Asset, class Picture>
class DynamicImageBase : public engine::Component {
 public:
  // Loader and path may be set in any order.
  void SetAssetLoader(assets::AssetLoader<Asset> value) {
    loader = std::move(value);
    Load();
  }
  void SetAssetPath(const assets::AssetPath& value) {
    if (std::exchange(path, value) != value) Load();
  }

 protected:
  virtual void ReplaceAsset(std::shared_ptr<const Asset> asset) = 0;

  engine::Ref<Picture> image{this, "image"};

 private:
  void Created() override {
    subscriptions << [this] { loading.Dispose(); };
    image->SetEnabled(isShown);
  }

  void Load() {
    loading.Clear();
    Show(false);
    if (!loader || path == assets::AssetPath()) return;
    loading = FadeInAfterLoaded(loader->Load(path), AsOpacityWritable(*image))
                  .Subscribe(
                      [this](const auto& asset) {
                        ReplaceAsset(asset);
                        image->SetColor(image->Color().WithAlpha(1));  // an earlier fade may have been interrupted
                        Show(true);
                      },
                      [this](std::exception_ptr) { engine::LogWarning("Picture is missing: " + path.ToString()); });
  }
  void Show(bool value) { image->SetEnabled(isShown = value); }

  std::optional<assets::AssetLoader<Asset>> loader;
  assets::AssetPath path;
  rx::SerialDisposable loading;  // keeps the picture loaded
  bool isShown = false;
};

class DynamicImageBySprite : public DynamicImageBase<engine::Sprite, engine::Image> {
  void ReplaceAsset(engine::SpritePtr asset) override { image->SetSprite(std::move(asset)); }
};

class DynamicImageByTexture : public DynamicImageBase<engine::Texture, engine::RawImage> {
  void ReplaceAsset(engine::TexturePtr asset) override {
    if (asset) image->SetTexture(std::move(asset));
  }
};

}  // namespace ui
