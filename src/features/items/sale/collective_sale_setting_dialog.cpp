#include "features/items/sale/collective_sale_setting_dialog.h"

#include "engine/ui/toggle.h"
#include "ui/dialogs/confirm_dialog.h"
#include "ui/resident_view.h"

namespace items {

class SettingToggle : public engine::Component {
 public:
  void Show(const CollectiveSaleSettingRepository& settings) { toggle->SetOn(settings.IsAvailable(storeKey.Get())); }
  void WriteTo(CollectiveSaleSettingRepository& settings) const {
    settings.SetAvailable(storeKey.Get(), toggle->IsOn());
  }

 private:
  engine::Ref<engine::Toggle> toggle{this, "toggle"};
  engine::Ref<engine::SceneObject> label{this, "label"};
  engine::Setting<std::string> storeKey{this, "storeKey"};
};

class CollectiveSaleSettingDialogView : public ui::ConfirmDialogView<CollectiveSaleSettingRepository> {
 public:
  void SetSettingRepository(const CollectiveSaleSettingRepository& settings) {
    for (const auto toggle : categoryToggles) toggle->Show(settings);
    for (const auto toggle : rarityToggles) toggle->Show(settings);
  }

 private:
  void Created() override {
    subscriptions << ObservePositiveClicked().Subscribe([this](auto) {
      CollectiveSaleSettingRepository settings;
      for (const auto toggle : categoryToggles) toggle->WriteTo(settings);
      for (const auto toggle : rarityToggles) toggle->WriteTo(settings);
      SendResult(settings);
    });
  }

  engine::RefList<SettingToggle> categoryToggles{this, "categoryToggles"}, rarityToggles{this, "rarityToggles"};
};

std::shared_ptr<ui::BaseDialog> CollectiveSaleSettingDialog::Open(
    CollectiveSaleSettingRepository settings, std::function<void(const CollectiveSaleSettingRepository&)> onConfirmed) {
  using View = CollectiveSaleSettingDialogView;
  const auto setup = [settings = std::move(settings)](View& view) { view.SetSettingRepository(settings); };
  return ui::ConfirmDialog<View>::Builder(ui::ResidentView<View>(), setup)
      .SetPositiveButton(std::move(onConfirmed))
      .BuildOnWindow();
}

}  // namespace items
