// "character_top": the bag. Tabs of items and runes, a panel for what was tapped, and the collective sale.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/common/rewards/experience/job_lv_up_view.h"
#include "features/items/equipment/runes/inventory_rune_detail_view.h"
#include "features/items/equipment/runes/select_rune_presenter.h"
#include "features/items/inventory/expansion/inventory_expansion_dialog_open_button.h"
#include "features/items/inventory/expansion/inventory_expansion_presenter.h"
#include "features/items/inventory/item_panel/select_item_presenter.h"
#include "features/items/inventory/screen/inventory_category_selection_presenter.h"
#include "features/items/inventory/screen/inventory_lists_presenter.h"
#include "features/items/sale/collective_sale_presenter.h"
#include "scene/navigation/root_behaviour.h"

namespace items {

// The presenters are optional because they can only be built once the scene starts. Until
// StartAsync has filled them, the handlers below must not run, as they dereference them directly.
class CharacterTopRootBehaviour : public scene::RootBehaviour {
 public:
  // Waits a frame between the building steps, so the screen is only partly connected until the
  // task has finished.
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ConnectLists();
  void ConnectPanels();
  void ItemTapped(const Item& item);
  void RuneTapped(const StackedRune& stack);
  void ShowMode(bool isSelling);
  // Must be called after anything that changes the tab, the sale mode or the stock of boxes, since
  // it recomputes the button from all three.
  void ShowBatchOpenButton();
  void OpenSortDialog();
  void WarnOfLooseRunes();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::Ref<InventoryIconListView> breedingList{this, "breedingList"}, boxList{this, "boxList"};
  engine::Ref<InventoryIconListView> consumableList{this, "consumableList"};
  engine::Ref<InventoryIconListView> nonConsumableList{this, "nonConsumableList"};
  engine::Ref<InventoryIconListView> stackedRuneList{this, "stackedRuneList"};
  engine::Ref<SelectItemDialogView> selectItemDialogView{this, "selectItemDialogView"};
  engine::Ref<InventoryRuneDetailView> runeDetailView{this, "runeDetailView"};
  engine::Ref<CollectiveSaleDialogView> collectiveSaleDialogView{this, "collectiveSaleDialogView"};
  engine::Ref<InventoryExpansionDialogOpenButton> expansionButton{this, "expansionButton"};
  engine::Ref<engine::Button> sortDialogButton{this, "sortDialogButton"};
  engine::Ref<engine::Button> collectiveSaleButton{this, "collectiveSaleButton"};
  engine::Ref<engine::Button> batchOpenBoxButton{this, "batchOpenBoxButton"};
  engine::Ref<common::JobLvUpView> jobLevelUpView{this, "jobLevelUpView"};

  // Made when the scene starts. Each may refer to those above it.
  std::optional<InventoryModel> inventory;
  // Members are destroyed in reverse order, so this one and the presenters below it go before the
  // inventory they were given.
  std::optional<InventoryCategorySelectionPresenter> tabs;
  std::optional<CollectiveSalePresenter> sale;
  std::optional<InventoryListsPresenter> lists;
  std::optional<SelectItemPresenter> itemPanel;
  std::optional<SelectRunePresenter> runePanel;
  // Built before the lists and panels although it is declared after them; it needs only the bag's
  // storage from the inventory.
  std::optional<InventoryExpansionPresenter> expansion;
  // Carries a tapped stack to the rune panel.
  rx::Subject<StackedRune> showStackedRuneDetail;
  // Tells which kind of panel to show: the rune category after a rune tap, the current tab after
  // an item tap or when the sale ends.
  rx::Subject<InventoryCategory> tappedCategory;
  // Shared by the sort dialog and the rune warning, so opening one replaces the other.
  rx::SerialDisposable dialog;
};

}  // namespace items
