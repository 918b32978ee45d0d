#include "features/character/details/sale/equipment_sale_controller.h"

#include "audio/se_helper.h"
#include "features/character/details/sale/equipment_sale_confirm_dialog_view.h"
#include "features/character/details/sale/equipment_sale_settings_dialog_view.h"
#include "features/character/details/sale/equipment_sale_view.h"
#include "features/common/rewards/item_get.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "ui/alerts/alert_dialog.h"

namespace character {

EquipmentSaleController::EquipmentSaleController(EquipmentSaleView& view, EquipmentDetailGroup group,
                                                 const items::LightweightEquipmentRepository& owned,
                                                 const items::IEquipmentStateProvider& states)
    : group(group), states(states), sale(owned, states) {
  subscriptions << sale.ObserveChanged().StartWith({}).Subscribe([this, &view](auto) {
    view.SetSalesCount(sale.SaleEquipments().size(), EquipmentSale::SaleLimitCount);
    view.SetSalesPrice(sale.SalesPrice());
  });
  subscriptions << view.ObserveSaleSetting().Subscribe([this, group](auto) {
    dialog = EquipmentSaleSettingsDialogView::Open(group, [this, group](const EquipmentSaleSettings& settings) {
      settings.Save();
      sale.SelectFromSettings(group, settings);
    });
  });
  subscriptions << view.ObserveSale().Subscribe([this](auto) {
    dialog = EquipmentSaleConfirmDialogView::Open(this->group, sale, this->states, [this] { Run(SellAsync()); });
  });
}

void EquipmentSaleController::Toggle(const items::EquipmentPtr& piece) {
  if (items::AnyEquipRune(piece->User())) {
    dialog = ui::Owned(ui::OpenOk(app::Term("Dialog/EquipmentNoSelectableAnyRune")));
    return;
  }
  sale.IsSelected(*piece) ? audio::SeHelper::DeSelect() : audio::SeHelper::Select();
  sale.Select(piece);
}

engine::Task<> EquipmentSaleController::SellAsync() {
  const common::Bonuses received = co_await sale.SellAsync();
  co_await common::ItemGet::Open(received, {.title = app::Term("Default/ItemGet").ToString(),
                                            .rewardDeliveryType = master::RewardDeliveryType::MaxAsPresent});
}

}  // namespace character
