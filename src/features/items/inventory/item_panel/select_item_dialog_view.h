// The inventory's panel for the tapped item: what it is, what a box holds, and the buttons that its kind allows.

#pragma once

#include "features/common/icons/item_icon_view.h"
#include "features/items/inventory/inventory_icon_list_view.h"
#include "features/items/inventory/item_panel/bonus_detail_view.h"
#include "features/items/inventory/item_panel/selectable_bonus_icon_view.h"
#include "features/items/inventory/rules/actions/box_open_limits.h"
#include "ui/controls/slider_with_button.h"

namespace items {

enum class ItemAction { Sell, Exchange, Open, Donate, Use, ShowEmissionRates, BatchOpen };

class SelectItemDialogView : public engine::Component {
 public:
  // `choices` are those of a choice box.
  void SetItem(const Item& item, std::vector<SelectionItem> choices = {});
  // The same item after an action. The choice and the quantity stay, as far as they can.
  void UpdateDialogView(const Item& item, std::vector<SelectionItem> choices = {});
  void ResetDialog();
  void SetSliderMaxLimit(uint32_t limit) { sliderMaxLimit = limit; }

  const std::optional<Item>& ItemData() const { return itemData; }
  const std::optional<SelectionItem>& SelectedItem() const { return selectedItem; }
  uint32_t Quantity() const { return static_cast<uint32_t>(slider->Value()); }
  rx::Observable<ItemAction> ObserveAction() const { return actions; }

 private:
  void Created() override;
  void ShowButtons(const MasterItem& item);
  void ShowChoices(std::vector<SelectionItem> choices);
  void Choose(std::optional<SelectionItem> choice);
  void SetSliderRange(uint32_t min, uint32_t max);

  engine::Ref<engine::SceneObject> noSelectMessageObject{this, "noSelectMessageObject"}, rootObject{this, "rootObject"};
  engine::Ref<common::ItemIconView> iconView{this, "iconView"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, descriptionText{this, "descriptionText"};
  engine::Ref<engine::SceneObject> inforItemObject{this, "inforItemObject"};  // the contents of a random box
  engine::Ref<ui::VerticalScrollView> inforItemScrollView{this, "inforItemScrollView"};
  engine::Ref<engine::SceneObject> boxItemInfoArea{this, "boxItemInfoArea"};  // those of a choice box
  engine::Ref<InventoryIconListView> choiceListView{this, "choiceListView"};
  engine::Ref<BonusDetailView> selectedBonusDetailView{this, "selectedBonusDetailView"};
  engine::Ref<engine::SceneObject> noSelectBonusDetailObject{this, "noSelectBonusDetailObject"};
  engine::Ref<engine::SceneObject> outgrownNote{this, "outgrownNote"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::Button> sellButton{this, "sellButton"}, exchangeButton{this, "exchangeButton"};
  engine::Ref<engine::Button> openButton{this, "openButton"}, donationButton{this, "donationButton"};
  engine::Ref<engine::Button> useButton{this, "useButton"};
  engine::Ref<engine::Button> randomBoxEmissionRateButton{this, "randomBoxEmissionRateButton"};

  std::optional<Item> itemData;
  std::optional<SelectionItem> selectedItem;
  std::optional<InventoryIconList<SelectableBonusIconView, SelectionItem>> choiceList;
  uint32_t sliderMaxLimit = UINT32_MAX;
  rx::Subject<ItemAction> actions;
};

}  // namespace items
