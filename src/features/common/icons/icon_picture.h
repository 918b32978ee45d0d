// A downloadable picture on its background, in the frame of a rarity.

#pragma once

#include "assets/loaders/asset_loader.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/plate.h"
#include "ui/images/asset_bundle_image.h"

namespace common {

// The colour behind a picture. Opaque black means none.
class IconBackgroundColor : public engine::Plate {
 public:
  void Show(const engine::Color& color);
};

class IconPicture : public engine::Component {
 public:
  void SetAssetLoader(assets::AssetLoader<engine::Texture> loader);
  // Keeps a picture that it shows already, so refreshing a list doesn't flicker.
  void Show(const assets::AssetPath& path, uint32_t rarity, const engine::Color& background = engine::kBlack);
  void SetShowBackground(bool isShown) { iconBg->SetActive(isShown); }
  void SetDim(bool isDim);
  bool IsLoading() const { return image->IsLoading(); }

 private:
  engine::Ref<engine::SceneObject> iconBg{this, "iconBg"};
  engine::Ref<IconBackgroundColor> backgroundImage{this, "backgroundImage"};
  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<engine::Image> rarityFrame{this, "rarityFrame"};
  engine::Setting<std::vector<engine::SpritePtr>> frames{this, "frames"};  // by rarity
  assets::AssetPath shownPath;
};

}  // namespace common
