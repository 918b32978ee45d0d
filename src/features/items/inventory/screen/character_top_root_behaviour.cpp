/*
 * Starts the bag screen and routes events between its presenters. Taps on the lists go either to
 * the sale basket or to the detail panels, depending on whether the sale is open. Opening or
 * closing the sale passes through ShowMode, which switches buttons, panels, marks and the back
 * button together. The presenters are made in StartAsync in an order that the handlers rely on,
 * since they use them without checking that they exist.
 */
#include "features/items/inventory/screen/character_top_root_behaviour.h"

#include "app/stored_data/table_changes.h"
#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "audio/voice_helper.h"
#include "engine/task/waits.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/unlocks/content_transition.h"
#include "features/items/equipment/sort_dialog.h"
#include "features/items/inventory/rules/inventory_sort.h"
#include "features/items/sale/rune_sell.h"
#include "scene/args/character_args.h"
#include "ui/alerts/alert_dialog.h"

namespace items {

engine::Task<> CharacterTopRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr uint32_t kWelcomeVoice = 20005;
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("CharacterTop/SceneName"),
                                        .type = common::ContentType::Bag,
                                        .help = proto::FunctionalTutorialID::Inventory});
  // With a full bag, each of these steps takes a few milliseconds.
  co_await engine::NextFrame();
  // The inventory comes first because the presenters below are built on it. The tabs and the sale
  // must exist before ConnectLists, whose handlers ask for the current tab and whether the sale is
  // open.
  inventory.emplace(app::StoredContext::Instance());
  co_await engine::NextFrame();
  tabs.emplace(*tabGroup, *inventory);
  sale.emplace(*collectiveSaleDialogView, *inventory);
  expansion.emplace(*expansionButton, inventory->Storages().Bag());
  co_await engine::NextFrame();
  ConnectLists();
  co_await engine::NextFrame();
  ConnectPanels();

  audio::VoiceHelper::VoiceStop();
  audio::VoiceHelper::Play(kWelcomeVoice);
  if (inventory->TakeRuneOverflowWarning()) WarnOfLooseRunes();
}

void CharacterTopRootBehaviour::ConnectLists() {
  lists.emplace(*inventory, tabs->ObserveCurrent());
  lists->AddItemList(InventoryCategory::Breeding, *breedingList);
  lists->AddItemList(InventoryCategory::Box, *boxList);
  lists->AddItemList(InventoryCategory::ConsumableItem, *consumableList);
  lists->AddItemList(InventoryCategory::NonConsumableItem, *nonConsumableList);
  lists->AddRuneList(*stackedRuneList);

  subscriptions << lists->ObserveTappedItem().Subscribe([this](const Item& item) { ItemTapped(item); });
  subscriptions << lists->ObserveTappedRune().Subscribe([this](const StackedRune& stack) { RuneTapped(stack); });
  subscriptions << sortDialogButton->ObserveClick().Subscribe([this](auto) { OpenSortDialog(); });
  // The batch button depends on the current tab, so it is worked out again on each tab change, as
  // well as when the boxes themselves change.
  subscriptions << tabs->ObserveCurrent().Subscribe([this](InventoryCategory tab) {
    inventory->MarkChecked(tab);
    ShowBatchOpenButton();
  });
  subscriptions << inventory->ObserveChanged(InventoryCategory::Box).Subscribe([this](auto) { ShowBatchOpenButton(); });
}

void CharacterTopRootBehaviour::ConnectPanels() {
  itemPanel.emplace(*selectItemDialogView, *jobLevelUpView, *inventory, batchOpenBoxButton->ObserveClick());
  // The rune panel is driven through the two subjects instead of direct calls, so a handler only
  // has to publish the stack and the category.
  runePanel.emplace(*runeDetailView, showStackedRuneDetail, tappedCategory, &RuneSell::ExecuteAsync);
  subscriptions << inventory->StackedRunes().ObserveStackedRuneList().Subscribe(
      [this](const StackedRuneList& stacks) { runePanel->FollowStock(stacks); });
  // The item dialog gives way when a rune is tapped and returns with the next category that is not
  // the rune one.
  subscriptions << tappedCategory.Subscribe([this](InventoryCategory tab) {
    selectItemDialogView->Object().SetActive(tab != InventoryCategory::StackedRune);
  });
  subscriptions << collectiveSaleButton->ObserveClick().Subscribe([this](auto) { sale->Open(); });
  // ShowMode uses the lists and the rune panel, so this subscription comes after both have been
  // made.
  subscriptions << sale->ObserveOpen().Subscribe([this](bool isSelling) { ShowMode(isSelling); });
}

void CharacterTopRootBehaviour::ItemTapped(const Item& item) {
  // While selling, a tap only moves the stack in or out of the basket; the panels and the tapped
  // category stay as they are.
  if (sale->IsOpen()) return sale->Toggle(item);
  audio::SeHelper::Select();
  // The category goes out first, so that the item dialog is active again before the panel selects
  // the item.
  tappedCategory.OnNext(tabs->Current());
  itemPanel->Select(item);
}

void CharacterTopRootBehaviour::RuneTapped(const StackedRune& stack) {
  if (sale->IsOpen()) return sale->Toggle(stack);
  audio::SeHelper::Select();
  tappedCategory.OnNext(InventoryCategory::StackedRune);
  showStackedRuneDetail.OnNext(stack);
}

// Both panels drop their selection on entering and on leaving the sale, so neither goes on showing
// a stack that was picked in the other mode.
void CharacterTopRootBehaviour::ShowMode(bool isSelling) {
  expansionButton->Object().SetActive(!isSelling);
  collectiveSaleButton->Object().SetActive(!isSelling);
  ShowBatchOpenButton();
  selectItemDialogView->ResetDialog();
  runePanel->Deselect();
  if (isSelling) {
    // While selling, the back button closes the sale instead of leaving the screen. The other
    // branch removes this action again.
    header->BackButton().AddInteruptAction([this] { sale->Close(); });
    selectItemDialogView->Object().SetActive(false);
    runeDetailView->Object().SetActive(false);
    lists->MarkBasket(*sale);
  } else {
    header->BackButton().ClearInteruptAction();
    // Publishing the current tab brings back the item dialog that the sale hid, unless the player
    // is on the rune tab.
    tappedCategory.OnNext(tabs->Current());
    lists->MarkTapped();
  }
}

void CharacterTopRootBehaviour::ShowBatchOpenButton() {
  // Visibility follows the tab and the sale, while being clickable follows the stock: on the box
  // tab with nothing to batch open, the button is shown but disabled.
  batchOpenBoxButton->Object().SetActive(tabs->Current() == InventoryCategory::Box && !sale->IsOpen());
  batchOpenBoxButton->SetInteractable(!SetupBatchOpenData(inventory->Stacks(InventoryCategory::Box)).empty());
}

void CharacterTopRootBehaviour::OpenSortDialog() {
  // The tab is fixed when the dialog opens and captured by the callback, so the choice is stored
  // for the category it was made for.
  const InventoryCategory tab = tabs->Current();
  const std::vector conditions(ItemSort::ValidSortConditions.begin(), ItemSort::ValidSortConditions.end());
  const auto store = [this, tab](SortChoice choice) { inventory->Sorts().SetSortCondition(tab, choice); };
  dialog = ui::Owned(SortDialog::Open(inventory->Sorts().GetSortCondition(tab), conditions, store));
}

void CharacterTopRootBehaviour::WarnOfLooseRunes() {
  const auto jumpToRunes = [] {
    const auto arg = std::make_shared<scene::BlacksmithSceneParameter>();
    arg->subTitle = scene::BlacksmithSceneParameter::SubTitleType::RuneRarityUp;
    common::ContentTransition::Jump(common::ContentType::Rune, arg);
  };
  dialog = ui::Owned(ui::OpenOkCancel(app::Term("CharacterTop/RuneOverflowWarningMessage"),
                                      app::Term("CharacterTop/JumpRuneScene"), jumpToRunes));
}

}  // namespace items
