#include "ui/values/load_picture.h"

#include "assets/loaders/asset_loader.h"
#include "engine/log.h"
#include "engine/ui/image.h"

namespace ui {

rx::Disposable LoadPicture(engine::RawImage& image, const assets::AssetPath& path) {
  image.SetEnabled(false);
  const auto show = [target = engine::Weak<engine::RawImage>(&image)](const engine::TexturePtr& texture) {
    if (!target) return;
    target->SetTexture(texture);
    target->SetEnabled(true);
  };
  return assets::AssetLoader<engine::Texture>().Load(path).Subscribe(show, engine::LogException);
}

}  // namespace ui
