/*
 * Shows the drawn pieces one at a time on a single card. Prepare hides the card and fills it for
 * the next piece, PlaySlashEffect adds cuts as copies of a template, and Play opens the card by
 * running ShowAt over the length of nextTime. ShowAt works out the look from the time and the
 * values that Prepare stored, so it can draw any moment without those before it.
 */
#include "features/economy/gacha/reveal/gacha_result_open_equipment_view.h"

#include "assets/resource_context.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/instantiate.h"
#include "features/common/icons/equipment_icon_data.h"
#include "pmaster/equipment.pb.h"

namespace economy {

void GachaResultOpenEquipmentView::Prepare(const GachaResultEquipmentData& reward,
                                           const GachaResultAssetsSetting& setting) {
  const pmaster::Equipment& row = *reward.bonus.equipment;
  // ShowAt reads the fields set below, so a tween still running would go on with the old card's
  // time and the new card's values.
  if (animation) animation.Kill();
  card->SetActive(false);
  rarity = reward.Rarity();
  isNew = reward.isNew;
  isHighRarity = rarity >= setting.highRarityOpenReward;

  // Takes the XL picture if the piece has one, else M; an id of 0 counts as none. With neither,
  // the path is empty.
  const bool isLarge = row.icon_xl() != 0;
  const auto size = isLarge ? common::EquipmentIconSize::XL : common::EquipmentIconSize::M;
  const bool hasIcon = isLarge || row.icon_m() != 0;
  equipmentImage->SetAssetPath(hasIcon ? common::EquipmentIconDataFactory::CreateIconAssetPath(row, size)
                                       : assets::AssetPath());
  engine::Transform& place = equipmentImage->Object().Transform();
  place.SetLocalScale(glm::vec3(isLarge ? setting.iconScaleXL : setting.iconScaleM));

  for (engine::Graphic* const graphic : std::initializer_list<engine::Graphic*>{&*frame, &*rays, &*rarityText})
    graphic->SetColor(common::RarityColor(rarity));
  // Black counts as having no background of its own, so the image is hidden.
  backgroundImage->Object().SetActive(reward.bonus.BackgroundColor() != engine::kBlack);
  backgroundImage->SetColor(reward.bonus.BackgroundColor());
  // The rarity is part of the term's key: 4 looks up "RarityShort4", while 0 shows no text.
  rarityText->SetText(rarity == 0 ? std::string() : app::Term(engine::Format("RarityShort{0}", rarity)).ToString());
  nameText->SetText(reward.bonus.Name());
  jobImage->Object().SetActive(row.job_id() != 0);
  if (row.job_id() != 0) jobImage->SetSprite(assets::ResourceContext::Instance().JobIconL(row.job_id()));
  category->Show(row.equipment_category());
}

void GachaResultOpenEquipmentView::PlaySlashEffect(const engine::Color& color, float angle) {
  constexpr double kSeconds = 0.18;
  engine::RawImage& cut = engine::InstantiateChild(*slash, *slashEffectLocate);
  cut.SetColor(color);
  engine::Transform& place = cut.Object().Transform();
  place.SetLocalAngles({0, 0, angle});
  const auto show = [&place](const glm::vec3& scale) { place.SetLocalScale(scale); };
  // The cut starts with no width and four times its height, then settles at its normal size.
  // ResetSlashEffect may destroy it before that, so the tween has the cut as its target.
  engine::Tween::FromTo(glm::vec3(0, 4, 1), glm::vec3(1), kSeconds, show).SetTarget(&cut).Play();
}

void GachaResultOpenEquipmentView::ResetSlashEffect() {
  for (auto* const cut : slashEffectLocate->Children()) {
    // The template may lie among the children, and it has to survive for later cuts to be copied
    // from it.
    if (cut != &slash->Object()) cut->Destroy();
  }
}

void GachaResultOpenEquipmentView::Play() {
  // Sets the first moment before the card becomes visible, so that the end of the last animation
  // doesn't flash up.
  ShowAt(0);
  card->SetActive(true);
  // The value runs to nextTime in nextTime seconds, and linearly, so it equals the seconds passed.
  animation = engine::Tween::FromTo(0.f, nextTime.Get(), nextTime.Get(), [this](float seconds) { ShowAt(seconds); });
  animation.SetTarget(this).SetEase(engine::Ease::Linear).Play();
}

// The animation of a card: the picture lands, the stars count up, and the name and the marks follow.
void GachaResultOpenEquipmentView::ShowAt(float seconds) {
  // The steps are shares of the whole: with 0.9 seconds, the picture lands at 0.36, the name comes
  // at 0.45 and the new mark at 0.72.
  const float part = seconds / nextTime.Get();
  // OutBack goes past 1 before it settles, so the picture shrinks a little below its size and
  // springs back.
  const auto landed = static_cast<float>(engine::Easing{engine::Ease::OutBack}(std::min(part / 0.4f, 1.f)));
  picture->Transform().SetLocalScale(glm::vec3(std::lerp(2.2f, 1.f, landed)));
  rarityRoot->SetActive(part >= 0.3f);
  highRarityObject->SetActive(isHighRarity && part >= 0.3f);
  // Counts between 0.4 and 0.9 of the time and cuts off fractions: for rarity 5, a part of 0.7
  // gives 3.4 and shows 3 stars.
  stars->SetRarity(static_cast<uint32_t>(std::lerp(1.f, float(rarity), std::clamp((part - 0.4f) * 2, 0.f, 1.f))));
  nameRoot->SetActive(part >= 0.5f);
  newObject->SetActive(isNew && part >= 0.8f);
}

void GachaResultOpenEquipmentView::Update() {
  // The rays turn 30 degrees a second for a high rarity and 8 for the others, at any frame rate.
  const double degrees = (isHighRarity ? 30 : 8) * engine::FrameLoop::Current().Time().delta;
  engine::Transform& place = rays->Object().Transform();
  place.SetLocalRotation(engine::RotationFromAngles({0, 0, static_cast<float>(degrees)}) * place.LocalRotation());
}

}  // namespace economy
