#include "features/character/details/sale/equipment_sale_confirm_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "ui/resident_view.h"

namespace character {
namespace {

std::string SaleQuestion(EquipmentDetailGroup group, const items::EquipmentList& pieces) {
  if (group == EquipmentDetailGroup::Accessory)
    return app::Term("Dialog/EquipmentAccessorySaleConfirmMessage", pieces.size());
  const size_t looks =
      std::ranges::count_if(pieces, [](const auto& piece) { return items::IsStylishEquipment(piece->Category()); });
  const size_t characters = pieces.size() - looks;
  if (characters == 0) return app::Term("Dialog/EquipmentStylishSaleConfirmMessage", looks);
  if (looks == 0) return app::Term("Dialog/EquipmentCharacterSaleConfirmMessage", characters);
  return app::Term("Dialog/EquipmentSaleConfirmMessage", characters, looks);
}

}  // namespace

rx::Disposable EquipmentSaleConfirmDialogView::Open(EquipmentDetailGroup group, const EquipmentSale& sale,
                                                    const items::IEquipmentStateProvider& states,
                                                    std::function<void()> onOk) {
  using View = EquipmentSaleConfirmDialogView;
  const auto show = [group, &sale, &states](View& view) { return view.Show(group, sale, states); };
  return ui::Owned(ui::ConfirmDialog<View>::Builder(ui::ResidentView<View>(), show)
                       .SetSpawner(ui::NoObjectPooling)
                       .SetPositiveButton([onOk](auto) { onOk(); })
                       .BuildOnWindow());
}

rx::Disposable EquipmentSaleConfirmDialogView::Show(EquipmentDetailGroup group, const EquipmentSale& sale,
                                                    const items::IEquipmentStateProvider& states) {
  titleText->SetText(group == EquipmentDetailGroup::Accessory ? app::Term("Dialog/EquipmentAccessorySaleConfirm")
                                                              : app::Term("Dialog/EquipmentCharacterSaleConfirm"));
  messageText->SetText(SaleQuestion(group, sale.SaleEquipments()));
  const auto proceeds = sale.MakeReward();
  salePriceText->SetText(app::ToCommaString(proceeds.dodo));
  resultList->OpenDetailsOnTap();
  resultList->SetBonuses(proceeds.rewards);
  subscriptions << ObservePositiveClicked().Subscribe([this](auto) { SendResult(); });

  auto icons = std::make_shared<EquipmentSelectionScrollList>(*equipmentList, states);
  icons->SetList(sale.SaleEquipments());
  return rx::Disposable([icons]() mutable { icons.reset(); });
}

}  // namespace character
