#include "features/character/details/battle_setting_dialog.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/rewards/popups/item_detail_popup.h"
#include "features/items/inventory/rules/master_item.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/item.pb.h"
#include "ui/controls/radio_button_group.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"

namespace character {

class BattleSettingDialogView : public ui::ClosableDialogView<std::optional<BattleSettingSet>> {
 public:
  void Show(const BattleSettingSet& initial) {
    setting = initial;
    ConnectRate();
    ConnectOrder();
    for (size_t size = 0; size < kPotionIds.size(); ++size)
      ShowPotion(*potions[size], *quantities[size], kPotionIds[size]);
    subscriptions << ObserveCloseClicked().Merge(okButton->ObserveClick()).Subscribe([this](auto) {
      SendResult(setting);
    });
  }

 private:
  static constexpr std::array<uint32_t, 3> kPotionIds{13001, 13002, 13003};  // small, medium, large

  void ConnectRate() {
    const auto max = master::MasterUtil::GetConstantValue<uint32_t>("auto_potion_rate_max", 99);
    autoHpPotionSlider->SetLimit(0, static_cast<float>(max));
    autoHpPotionSlider->SetValue(static_cast<float>(setting.hpUseAt));
    subscriptions << autoHpPotionSlider->ObserveValue().Skip(1).Subscribe(
        [this](const ui::SliderValueEvent& rate) { setting.hpUseAt = static_cast<uint32_t>(rate.current); });
  }

  void ConnectOrder() {
    const bool isKnown = setting.hpUseOrder >= 1 && setting.hpUseOrder <= kPotionIds.size();
    orderHpPotion->SelectByValue(std::to_string(isKnown ? setting.hpUseOrder : 1));
    const auto orders = orderHpPotion->ObserveSelectedValue().Select(
        [](const std::string& value) { return static_cast<uint32_t>(std::stoul(value)); });
    subscriptions << orders.Skip(1).Subscribe([this](uint32_t order) { setting.hpUseOrder = order; });
    subscriptions << orders.Subscribe([this](uint32_t order) {
      const std::array descriptions{app::Term("Field/InOrderOfUseSmall"), app::Term("Field/InOrderOfUseMedium"),
                                    app::Term("Field/InOrderOfUseLarge")};
      orderHpPotionText->SetText(descriptions.at(order - 1));
    });
  }

  void ShowPotion(common::ItemIconView& icon, engine::Text& quantity, uint32_t itemId) {
    const auto item = master::Find<pmaster::Item>(itemId);
    icon.SetActive(item != nullptr);
    if (!item) return;
    icon.SetItem(*item);
    quantity.SetText(app::Term("Deck/PotionStock", app::GetItemQuantity(app::StoredContext::Instance(),
                                                                        proto::RewardItemCategory::Item, itemId)));
    subscriptions << icon.ObserveClicked().Subscribe([this, &icon, itemId](auto) {
      audio::SeHelper::Select();
      popup = common::ItemDetailPopup::Create(*icon.Object().Get<engine::RectTransform>(),
                                              *items::MasterItemRepository::Find(itemId), 0);
    });
  }

  engine::Ref<ui::SliderWithButton> autoHpPotionSlider{this, "autoHpPotionSlider"};
  engine::Ref<ui::RadioButtonGroup> orderHpPotion{this, "orderHpPotion"};
  engine::Ref<engine::Text> orderHpPotionText{this, "orderHpPotionText"};
  engine::RefList<common::ItemIconView> potions{this, "potions", 3};
  engine::RefList<engine::Text> quantities{this, "quantities", 3};
  engine::Ref<engine::Button> okButton{this, "okButton"};
  BattleSettingSet setting;
  rx::SerialDisposable popup;
};

rx::Disposable BattleSettingDialog::Open(const BattleSettingSet& setting,
                                         std::function<void(const BattleSettingSet&)> onResult) {
  return ui::OpenChoice<BattleSettingDialogView>([setting](auto& view) { view.Show(setting); }, std::move(onResult));
}

}  // namespace character
