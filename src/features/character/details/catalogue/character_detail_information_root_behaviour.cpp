#include "features/character/details/catalogue/character_detail_information_root_behaviour.h"

#include "features/character/details/catalogue/select_equipment_dialog_view.h"
#include "features/items/equipment/detail/equipment_detail.h"

namespace character {

engine::Task<> CharacterDetailInformationRootBehaviour::StartAsync(scene::Scene& scene) {
  scene.Subscriptions() << buttonOpenDialog->ObserveClick().Subscribe([this, &scene](auto) { OpenCatalogue(scene); });
  OpenCatalogue(scene);
  return engine::Finished();
}

void CharacterDetailInformationRootBehaviour::OpenCatalogue(scene::Scene& scene) {
  dialog = SelectEquipmentDialogView::Open([this, &scene](const pmaster::Equipment* chosen) {
    if (!chosen) return scene.Done();
    SelectEquipment(*chosen);
  });
}

void CharacterDetailInformationRootBehaviour::SelectEquipment(const pmaster::Equipment& equipment) {
  equipmentDetailView->Object().SetActive(true);
  const items::EquipmentRuneRepository noRunes(items::EquipmentRuneRepository::Source::Empty);
  detail = items::EquipmentDetail(*equipmentDetailView, noRunes)
               .Connect(items::LightweightEquipment::SimulateMaxGrowth(equipment),
                        {.characterImageSize = common::EquipmentIconSize::XL,
                         .isShowMaxParameter = false,
                         .isForceHideFullViewButton = true});
}

}  // namespace character
