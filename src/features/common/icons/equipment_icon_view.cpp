#include "features/common/icons/equipment_icon_view.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/common/icons/awakening_frame_view.h"
#include "features/common/icons/race_mark_view.h"

namespace common {
namespace {

constexpr struct StateLabel {
  items::EquipmentState state;
  const char* term;
  const char* color;
} kStateLabels[] = {
    {items::EquipmentState::EquippedAsMain, "OrganizedCharaMain", "danger"},
    {items::EquipmentState::EquippedAsSub, "OrganizedCharaSub", "buff"},
    {items::EquipmentState::EquippedAsStylish, "WearingLabel", "rarityHr"},
    {items::EquipmentState::EquippedAsOther, "OrganizedChara", "control"},
    {items::EquipmentState::EquippedAsFavorite, "FavoriteLabel", "accent"},
};

}  // namespace

EquipmentIconView::EquipmentIconView() = default;

void EquipmentIconView::SetEquipmentIconData(const EquipmentIconData& data) {
  ShowPicture(data.iconAssetPath, data.rarityType, data.backgroundColor);
  awakeningFrame->Setup(data.awakeningLevel);
  jobIconRoot->SetActive(data.jobId != 0);
  if (data.jobId != 0) jobIconImage->SetSprite(assets::ResourceContext::Instance().JobIcon(data.jobId));
  raceMarkView->SetRace(data.raceType);
  raceRoot->SetActive(data.raceType != proto::Race::None);
  levelRoot->SetActive(data.level != 0);
  levelText->SetText(std::to_string(data.level));
  enhancementText->SetText(engine::Format("+{0}", data.enhancement));
  enhancementText->Object().SetActive(data.enhancement != 0);
  protectionMarkImage->SetActive(data.isProtected);
  skinIcon->SetActive(data.displaySkinIcon);
  equipmentBoost->SetActive(data.isEquipmentBoost);
  shownId = data.id;
}

void EquipmentIconView::SetEquipment(const items::LightweightEquipment& equipment, bool isDispEquipmentBoost) {
  SetEquipmentIconData(EquipmentIconDataFactory::Create(equipment, EquipmentIconSize::M, isDispEquipmentBoost));
}

void EquipmentIconView::SetEquipmentState(items::EquipmentState state) {
  const auto* const label = std::ranges::find(kStateLabels, state, &StateLabel::state);
  const bool isWorn = label != std::end(kStateLabels);
  equipmentStateRoot->Object().SetActive(isWorn);
  if (!isWorn) return;
  equipmentStateRoot->SetColor(engine::ThemeColor(label->color));
  equipmentStateLabel->SetText(app::Term(label->term));
}

void EquipmentIconView::SetOtherJob(uint32_t jobId) {
  otherJobImage->Object().SetActive(jobId != 0);
  if (jobId != 0) otherJobImage->SetSprite(assets::ResourceContext::Instance().JobIcon(jobId));
}

rx::Disposable EquipmentIconView::SetEquipmentSetRepository(const items::IEquipmentStateProvider& provider) {
  const rx::Disposable following =
      provider.ObserveEquipmentStateChanged()
          .SelectLatest([this](rx::Unit) { return rx::Observable<uint64_t>(shownId); })
          .Subscribe([this, &provider](uint64_t id) {
            SetEquipmentState(id == 0 ? items::EquipmentState::Free : provider.GetEquipmentState(id));
          });
  equipmentDisposable = following;
  return following;
}

void EquipmentIconView::SetActiveRemove(bool isActive) { removeObject->SetActive(isActive); }

}  // namespace common
