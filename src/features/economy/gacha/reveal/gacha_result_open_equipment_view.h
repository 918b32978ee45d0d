// Reveals one drawn piece: slashes cut across the dark, then its card opens.

#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/economy/gacha/reveal/gacha_category_label.h"
#include "features/economy/gacha/rules/gacha_reveal.h"
#include "ui/images/asset_bundle_image.h"

namespace economy {

// Takes one piece after another through the same card. Prepare must come before Play, which opens
// whatever was prepared last; the slashes are independent of the card and can be played in
// between. Once the card is open, the caller can ask whether its animation is over or end it
// early.
class GachaResultOpenEquipmentView : public engine::Component {
 public:
  // Hides the last card and starts loading the picture of the next.
  void Prepare(const GachaResultEquipmentData& reward, const GachaResultAssetsSetting& setting);
  // Play doesn't wait for the picture, so a caller that wants it on the card from the start has to
  // ask here first.
  bool IsCharacterImageLoading() const { return equipmentImage->IsLoading(); }

  // Each call adds a cut that stays until ResetSlashEffect, so several can cross each other.
  void PlaySlashEffect(const engine::Color& color, float angle);
  void ResetSlashEffect();

  void Play();  // the prepared card
  // Whether the card's animation has shown everything.
  bool IsOverNextTime() const { return animation.IsComplete(); }
  void SetNextTime() { animation.Complete(); }

 private:
  void Update() override;
  void ShowAt(float seconds);

  engine::Ref<engine::SceneObject> slashEffectLocate{this, "slashEffectLocate"};
  engine::Template<engine::RawImage> slash{this, "slash"};
  engine::Ref<engine::SceneObject> card{this, "card"}, rarityRoot{this, "rarityRoot"}, nameRoot{this, "nameRoot"};
  engine::Ref<engine::SceneObject> newObject{this, "newObject"}, highRarityObject{this, "highRarityObject"};
  engine::Ref<engine::RawImage> backgroundImage{this, "backgroundImage"}, rays{this, "rays"};
  engine::Ref<engine::SceneObject> picture{this, "picture"};
  engine::Ref<engine::Plate> frame{this, "frame"};
  engine::Ref<ui::AssetBundleImage> equipmentImage{this, "equipmentImage"};
  engine::Ref<engine::Text> rarityText{this, "rarityText"}, nameText{this, "nameText"};
  engine::Ref<common::RarityMarkView> stars{this, "stars"};
  engine::Ref<engine::Image> jobImage{this, "jobImage"};
  engine::Ref<GachaCategoryLabel> category{this, "category"};
  // Length of the card's animation in seconds. ShowAt divides by it, so it must be above 0.
  engine::Setting<float> nextTime{this, "nextTime", 0.9f};
  // Empty until the first Play, which is why Prepare checks it before the kill.
  engine::Tween animation;
  // Copied from the reward by Prepare, because ShowAt and Update need them in later frames,
  // without the reward at hand.
  uint32_t rarity = 0;
  bool isNew = false, isHighRarity = false;
};

}  // namespace economy
