/*
 * Raises a piece by one rarity with items the player picks. Two states work together: slotItem is
 * the item shown in the slot, and the selection holds the quantities to spend. Opening the list
 * proposes a slotItem; a tap on the slot or the list goes through ItemSelect, which updates both
 * and redraws the preview. The decision is ready only when the selection holds exactly the needed
 * number, and Decide sends that selection, not slotItem alone.
 */
#include "features/items/synthesis/rank_up/rank_presenter.h"

#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/blacksmith/rules/lr_evolution.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/rank_up.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "scene/tutorials/tutorial_context.h"

namespace items {

using app::Term;

namespace {

// Without a next evolution the need is 0, which ShowPreview treats as not sufficient rather than
// as already met.
uint32_t RankUpQuantity(const puser::Equipment& base) {
  const auto evolution = NextEvolution(base);
  return evolution ? evolution->material_quantity() : 0;
}

}  // namespace

RankPresenter::RankPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithRankView& view)
    : RarityChangePresenter(blacksmith, view, SubTitleType::RankUp, Term("Blacksmith/RankUpHelpBase")), view(view) {
  view.Decision().SetLabel(Term("Blacksmith/SubRankup"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentEvolutionCost);
  view.EvolutionButton().Object().SetActive(IsEnableShowIconLREvolution());
  // Reads slotItem at the time of the click, so the slot toggles the item it shows.
  subscriptions << view.Slot().OnClickObservable().Subscribe([this](auto) { ItemSelect(slotItem); });
  subscriptions << view.EvolutionButton().ObserveClick().Subscribe(
      [&blacksmith](auto) { blacksmith.Switch(SubTitleType::LREvolution); });
  Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::BlacksmithRankUp));
}

void RankPresenter::SetupMaterialItem(Record base) {
  // Null if no item can be proposed; the slot is then shown empty with 0 owned.
  slotItem = GetMaterialItem(*base);
  list.Open({.tabs = {InventoryCategory::ReinforcedMaterial},
             .baseId = base->id(),
             .listed = Filter<LightweightEquipment>::Deny(),
             .items = [base](const MasterItem& item) { return IsRankUpMaterial(item.row, *base); },
             .selectMax = RankUpQuantity(*base)},
            {.onItemClicked = [this](const MasterItem& item) { ItemSelect(&item.row); }},
            Term("Blacksmith/InformationMaterial"));
}

void RankPresenter::ItemSelect(const pmaster::Item* item) {
  const Record base = Base();
  if (!base || !item) return;
  // The tapped item goes first: with a need of 5, 3 of it and 4 of another, the plan takes 3 and
  // 2.
  const ItemQuantities plan = GetMaterialItems(item->id(), *base, RankUpQuantity(*base));
  // A second tap on the chosen item clears the selection, while a tap on another item replaces it.
  const bool releases = item == slotItem && choice.ChosenCount() > 0;
  const bool chooses = !releases && TotalOf(plan) == RankUpQuantity(*base);
  // Changes even if the plan falls short, so the slot shows the tapped item and what is missing.
  // It has to follow the comparison above.
  slotItem = item;
  choice.ItemSelection().Assign(chooses ? plan : ItemQuantities());
  PlaySelection(chooses);
  ShowPreview(*base);
}

void RankPresenter::ShowPreview(const puser::Equipment& base) {
  using State = MaterialView::State;
  const uint32_t needed = RankUpQuantity(base);
  // Counts the substitutes too, so it can exceed the stock of the item shown.
  const uint32_t owned = slotItem ? TotalOf(GetMaterialItems(slotItem->id(), base)) : 0;
  const bool suffices = needed > 0 && owned >= needed;
  const bool isChosen = suffices && choice.ChosenCount() == needed;

  view.ShowStatus(ChangeRows(base, GetNextRankEquipment(base)));
  slotItem ? view.Slot().Show(*slotItem) : view.Slot().ShowEmpty(Term("Blacksmith/Material"));
  view.Slot().SetInfo(owned, needed);
  view.Slot().SetState(!suffices ? State::Unavailable : isChosen ? State::Selected : State::Focus);
  // NextEvolution can be dereferenced here: isChosen implies a need above 0, which only an
  // existing evolution gives.
  view.Decision().SetDodoCost(isChosen ? NextEvolution(base)->material_cost() : 0, !isChosen);
  view.Decision().SetReady(isChosen);
  if (!suffices) return ShowHelp({}, {Term("Blacksmith/EnhancedHelpLackOfMaterials")});
  ShowHelp(isChosen ? Term("Blacksmith/RankUpHelpReady") : Term("Blacksmith/RankUpHelpSelected"));
}

engine::Task<> RankPresenter::Decide() {
  const Record base = Base();
  // Copied before the question, so the request sends what was chosen when the player was asked.
  const auto items = ToRequestItems(choice.ItemSelection().Quantities());
  const std::string question = Term("Blacksmith/DialogConfirmRankup", EquipmentName(*base));
  if (!co_await ui::AskForPrice(view.Decision().Confirmation(question))) co_return;
  co_await Raise([=] { return net::EquipmentApi::Evolution(base->id(), items); }, Term("Blacksmith/RankUpResult"),
                 kRankUpResult);
}

}  // namespace items
