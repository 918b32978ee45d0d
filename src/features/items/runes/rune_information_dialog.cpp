/*
 * Shows one stack of runes with the actions that ActionsFor() grants, and separately carries out
 * the sale. Each action button closes the dialog with its action, and the close button with an
 * empty result. AskAndSellRunes() runs on its own afterwards, when the caller receives `Sale`.
 */
#include "features/items/runes/rune_information_dialog.h"

#include "features/items/blacksmith/list/inventory_material_icon_view.h"
#include "features/items/blacksmith/rules/rune_selection.h"
#include "features/items/blacksmith/sell_runes.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/equipment/runes/rune_details_view.h"
#include "features/items/sale/rune_sell.h"
#include "ui/dialogs/open_closable.h"
#include "ui/dialogs/until_closed.h"
#include "ui/values/value_views.h"

namespace items {

class RuneInfomation : public ui::ClosableDialogView<std::optional<RuneAction>> {
 public:
  void Setup(const StackedRune& stack, const RuneActions& actions) {
    const LightweightRune& rune = *stack.GetRune();
    runeIcon->SetRune(rune);
    runeDetailsView->Setup(rune.Master(), rune.User());
    // A loose rune is looked up with the id 0; without a holder the equipment icon is hidden.
    const auto holder = FindUserEquipment(rune.IsEquipped() ? FindRuneHolderId(rune.Id()) : 0);
    equipmentIconRoot->SetActive(holder != nullptr);
    if (holder) equipmentIconView->Setup(*holder);
    for (const auto& [action, button] : Buttons()) {
      button->Object().SetActive(actions.contains(action));
      // The key is tested first, because at() throws for an absent one.
      button->SetInteractable(actions.contains(action) && actions.at(action));
    }
  }

 private:
  // The one table that ties actions to buttons, used both to show them and to subscribe to them. A
  // new RuneAction needs an entry here to get a button.
  std::map<RuneAction, engine::Button*> Buttons() const {
    using enum RuneAction;
    return {{Mounting, &*mountingButton},
            {Sale, &*saleButton},
            {Extraction, &*extractionButton},
            {RarityUp, &*rarityUpButton},
            {Select, &*selectButton}};
  }

  void Created() override {
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
    // The action is captured by value, since the map ends with the loop while the subscription
    // stays.
    for (const auto& [action, button] : Buttons())
      subscriptions << button->ObserveClick().Subscribe([this, action](auto) { SendResult(action); });
    boostCampaignRoot->Follow(proto::BoostSourceMain::RuneDetachCost);
  }

  engine::Ref<common::RuneIconView> runeIcon{this, "runeIcon"};
  engine::Ref<RuneDetailsView> runeDetailsView{this, "runeDetailsView"};
  engine::Ref<engine::SceneObject> equipmentIconRoot{this, "equipmentIconRoot"};
  engine::Ref<InventoryMaterialIconView> equipmentIconView{this, "equipmentIconView"};
  engine::Ref<engine::Button> mountingButton{this, "mountingButton"}, saleButton{this, "saleButton"};
  engine::Ref<engine::Button> extractionButton{this, "extractionButton"}, rarityUpButton{this, "rarityUpButton"};
  engine::Ref<engine::Button> selectButton{this, "selectButton"};
  engine::Ref<ui::CampaignDiscountFlagView> boostCampaignRoot{this, "boostCampaignRoot"};
};

rx::Disposable OpenRuneInformation(RuneInfomationType type, const StackedRune& stack, const puser::Equipment* equipment,
                                   std::function<void(RuneAction)> onChosen) {
  // Computed before the dialog opens, so the error for `Attach` without equipment reaches the
  // caller.
  const RuneActions actions = ActionsFor(type, *stack.GetRune(), equipment);
  // The setup function holds its own copies of the stack and the actions.
  return ui::OpenChoice<RuneInfomation>([=](RuneInfomation& view) { view.Setup(stack, actions); }, std::move(onChosen));
}

// Takes the stack by value, because the coroutine may continue after the caller's stack is gone.
engine::Task<> AskAndSellRunes(StackedRune stack) {
  // This copy serves only the question; the sale receives the whole stack. Of 5 runes with 2
  // protected, the player is asked about 3.
  StackedRune unlocked = stack;
  std::erase_if(unlocked.runes, [](const RunePtr& rune) { return rune->IsProtected(); });
  SortLowestLevelsFirst(unlocked.runes);  // the dialog shows the first, which is sold first
  // An attached rune is a stack of one, and SellRunes() itself refuses locked runes.
  uint32_t quantity = 1;
  if (!stack.IsEquipped() && !unlocked.runes.empty()) quantity = co_await AskRuneCount(unlocked);
  co_await SellRunes(stack, quantity);
}

}  // namespace items
