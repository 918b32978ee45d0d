#include "features/character/details/list/character_detail_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/character/details/character_detail_arg.h"
#include "features/character/details/list/equipment_selection_controller.h"
#include "features/character/details/list/equipment_selection_view.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/items/equipment/detail/equipment_detail.h"
#include "features/items/equipment/detail/equipment_detail_view.h"

namespace character {

CharacterDetailRootBehaviour::CharacterDetailRootBehaviour() = default;
CharacterDetailRootBehaviour::~CharacterDetailRootBehaviour() = default;

engine::Task<> CharacterDetailRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header, {});
  group = scene.GetOrMakeArg<CharacterDetailArg>()->group;
  selection = std::make_unique<EquipmentSelectionController>(
      *equipmentSelectionView, header->BackButton(), group,
      [this](const items::EquipmentPtr& equipment) { EnterDetail(equipment); });
  EnterSelection();
  return engine::Finished();
}

// Now rather than at the end of the frame: a reply must not reach a screen whose parts are destroyed.
void CharacterDetailRootBehaviour::Destroyed() {
  detail.Clear();
  selection.reset();
}

void CharacterDetailRootBehaviour::EnterSelection() {
  detail.Clear();
  detailPage->SetActive(false);
  equipmentSelectionView->Object().SetActive(true);
  header->SetSceneName(group == EquipmentDetailGroup::Character ? app::Term("EquipmentCharacterList")
                                                                : app::Term("EquipmentAccessoryList"));
}

void CharacterDetailRootBehaviour::EnterDetail(const items::EquipmentPtr& equipment) {
  equipmentSelectionView->Object().SetActive(false);
  detailPage->SetActive(true);
  header->SetSceneName(group == EquipmentDetailGroup::Character ? app::Term("EquipmentCharacterDetail")
                                                                : app::Term("EquipmentAccessoryDetail"));
  header->BackButton().AddInteruptAction([this] { EnterSelection(); });
  detail = items::EquipmentDetail(*equipmentDetailView)
               .Connect(equipment, {.editable = true,
                                    .enableMenu = true,
                                    .characterImageSize = common::EquipmentIconSize::XL,
                                    .isShowDeleteOrganization = true});
}

}  // namespace character
