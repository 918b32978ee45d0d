#include "features/common/icons/icon_picture.h"

#include "features/common/icons/rarity_mark_view.h"

namespace common {

void IconBackgroundColor::Show(const engine::Color& color) {
  Object().SetActive(color != engine::kBlack);
  SetColor(color);
}

void IconPicture::SetAssetLoader(assets::AssetLoader<engine::Texture> loader) {
  image->SetAssetLoader(std::move(loader));
  shownPath = {};
}

void IconPicture::Show(const assets::AssetPath& path, uint32_t rarity, const engine::Color& background) {
  if (path != shownPath || !image->Texture()) image->SetAssetPath(path);
  shownPath = path;
  backgroundImage->Show(background);
  rarityFrame->SetSprite(rarity < frames->size() ? frames.Get()[rarity] : nullptr);
  rarityFrame->SetColor(RarityColor(rarity));
}

void IconPicture::SetDim(bool isDim) { image->SetTint(isDim ? engine::kBlack : engine::kWhite); }

}  // namespace common
