#include "features/character/details/sale/equipment_sale_settings_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "master/queries/equipment.h"
#include "ui/dialogs/open_closable.h"

namespace character {

rx::Disposable EquipmentSaleSettingsDialogView::Open(EquipmentDetailGroup group,
                                                     std::function<void(const EquipmentSaleSettings&)> onOk) {
  return ui::OpenChoice<EquipmentSaleSettingsDialogView>([group](auto& view) { view.Show(group); }, std::move(onOk));
}

void EquipmentSaleSettingsDialogView::Show(EquipmentDetailGroup group) {
  settings = EquipmentSaleSettings::Load();
  title->SetText(group == EquipmentDetailGroup::Character ? app::Term("EquipmentCharacterSaleSetting")
                                                          : app::Term("EquipmentAccessorySaleSetting"));
  for (size_t index = 0; index < categoryToggles.size(); ++index) {
    const auto category = CategoriesOf(group)[index];
    categoryToggles[index]->SetLabel(master::LocalizeSlot(category));
    subscriptions << categoryToggles[index]->OnClickAsObservable().Subscribe([this, group, category](auto) {
      settings.SetEquipmentCategory(category, !settings.GetEquipmentCategory(category));
      Refresh(group);
    });
  }
  for (uint32_t rarity = 1; rarity <= rarityToggles.size(); ++rarity) {
    rarityToggles[rarity - 1]->SetLabel(app::Term("RarityLess", app::Term(engine::Format("Rarity{0}", rarity))));
    subscriptions << rarityToggles[rarity - 1]->OnClickAsObservable().Subscribe([this, group, rarity](auto) {
      settings.SetRarity(rarity);
      Refresh(group);
    });
  }
  subscriptions << okButton->ObserveClick().Subscribe([this](auto) { SendResult(settings); });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  Refresh(group);
}

void EquipmentSaleSettingsDialogView::Refresh(EquipmentDetailGroup group) {
  for (size_t index = 0; index < categoryToggles.size(); ++index)
    categoryToggles[index]->SetActive(settings.GetEquipmentCategory(CategoriesOf(group)[index]));
  for (uint32_t rarity = 1; rarity <= rarityToggles.size(); ++rarity)
    rarityToggles[rarity - 1]->SetActive(rarity == settings.GetRarity());
}

}  // namespace character
