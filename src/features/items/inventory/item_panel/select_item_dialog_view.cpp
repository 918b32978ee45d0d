#include "features/items/inventory/item_panel/select_item_dialog_view.h"

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/inventory/rules/actions/item_actions.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "pmaster/reward.pb.h"

namespace items {

void SelectItemDialogView::Created() {
  const std::pair<engine::Button&, ItemAction> buttons[] = {
      {*sellButton, ItemAction::Sell}, {*exchangeButton, ItemAction::Exchange},
      {*openButton, ItemAction::Open}, {*donationButton, ItemAction::Donate},
      {*useButton, ItemAction::Use},   {*randomBoxEmissionRateButton, ItemAction::ShowEmissionRates},
  };
  for (const auto& [button, action] : buttons)
    subscriptions << button.ObserveClick().Subscribe([this, action](auto) { actions.OnNext(action); });
  subscriptions << slider->ObserveValue().Subscribe([this](auto) { openButton->SetInteractable(Quantity() != 0); });

  choiceList.emplace(*choiceListView, [this](SelectableBonusIconView& icon, const SelectionItem& choice) {
    icon.Show(choice.bonus, selectedItem && selectedItem->reward == choice.reward, !selectedItem);
  });
  subscriptions << choiceList->ObserveSelected().Subscribe([this](const SelectionItem& choice) { Choose(choice); });
}

void SelectItemDialogView::SetItem(const Item& item, std::vector<SelectionItem> choices) {
  const MasterItem& master = *item.master;
  noSelectMessageObject->SetActive(false);
  rootObject->SetActive(true);
  nameText->SetText(master.name);
  descriptionText->SetText(master.description);

  const bool isRandomBox = master.itemCategory == proto::ItemCategory::RandomBox;
  inforItemObject->SetActive(isRandomBox);
  if (isRandomBox)
    common::ShowBonusList(*inforItemScrollView,
                          common::BonusFactory::CreateListByGroupID(master.row.reward_group_id()));

  selectedItem.reset();
  UpdateDialogView(item, std::move(choices));
  slider->SetValue(static_cast<float>(item.quantity));  // as many as it allows
}

void SelectItemDialogView::UpdateDialogView(const Item& item, std::vector<SelectionItem> choices) {
  const MasterItem& master = *item.master;
  itemData = item;
  iconView->SetItemIconData(common::ItemIconData::From(master.row, item.quantity, ::master::IsUseInfinite(master.row)));
  ShowButtons(master);

  const float quantity = slider->Value();
  if (master.itemCategory == proto::ItemCategory::ChoiceBox)
    ShowChoices(std::move(choices));
  else
    SetSliderRange(0, item.quantity);
  slider->SetValue(quantity);
}

void SelectItemDialogView::ResetDialog() {
  itemData.reset();
  rootObject->SetActive(false);
  noSelectMessageObject->SetActive(true);
}

void SelectItemDialogView::ShowButtons(const MasterItem& item) {
  const ShowObjectPreview preview = GetShowObjectPreview(item);
  const bool canOpen = preview.showOpen || preview.showSelectBoxInfo;
  sellButton->Object().SetActive(preview.showSell);
  exchangeButton->Object().SetActive(preview.showExchange);
  openButton->Object().SetActive(canOpen);
  slider->Object().SetActive(canOpen);
  boxItemInfoArea->SetActive(preview.showSelectBoxInfo);
  donationButton->Object().SetActive(preview.showDonation);
  randomBoxEmissionRateButton->Object().SetActive(preview.showRandomBoxEmissionRate);

  const bool isOutgrown = preview.showUse && IsOutgrownJobLevelSkip(item);
  useButton->Object().SetActive(preview.showUse);
  useButton->SetInteractable(!isOutgrown);
  outgrownNote->SetActive(isOutgrown);
}

void SelectItemDialogView::ShowChoices(std::vector<SelectionItem> choices) {
  const auto kept = std::ranges::find(choices, selectedItem ? selectedItem->reward : nullptr, &SelectionItem::reward);
  const auto choice = kept != choices.end() ? std::optional(*kept) : std::nullopt;
  choiceList->SetList(std::move(choices));
  Choose(choice);
}

void SelectItemDialogView::Choose(std::optional<SelectionItem> choice) {
  selectedItem = choice;
  choiceList->Refresh();
  selectedBonusDetailView->Object().SetActive(choice.has_value());
  noSelectBonusDetailObject->SetActive(!choice);
  if (choice) selectedBonusDetailView->SetBonus(choice->bonus);

  const uint32_t max = choice ? choice->maxQuantity : 0;
  SetSliderRange(std::min(max, 1u), max);
  slider->SetValue(1);
}

void SelectItemDialogView::SetSliderRange(uint32_t min, uint32_t max) {
  slider->SetLimit(static_cast<float>(min), static_cast<float>(std::min(max, sliderMaxLimit)));
}

}  // namespace items
