/*
 * Takes a piece to UR with a single request. The player chooses just the base: BatchRankUpPlan
 * works out the items and the cost, the list shows those items without reacting to taps, and the
 * preview assigns them as the selection. The preview and the decision each compute the plan anew
 * from the base, so no plan is stored that could go stale. Raise then sends the items and shows
 * the result.
 */
#include "features/items/synthesis/rank_up/batch_rank_presenter.h"

#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/rank_up.h"
#include "scene/tutorials/tutorial_context.h"

namespace items {

using app::Term;

BatchRankPresenter::BatchRankPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithBatchRankView& view)
    : RarityChangePresenter(blacksmith, view, SubTitleType::BatchRankUp, Term("Blacksmith/BatchRankUpHelpBase")),
      view(view) {
  view.Decision().SetLabel(Term("Blacksmith/SubRankup"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentLvUpCost);  // this campaign lowers the whole price
  subscriptions << view.AfterItem().ObserveLongPress().Subscribe([this](auto) { OpenOutcomeDetail(); });
  Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::BlacksmithRankUp));
}

// The list only shows the planned items. Without a `baseId` none can be chosen.
void BatchRankPresenter::SetupMaterialItem(Record base) {
  // The filter below takes its own copy of the plan's items, so it doesn't depend on this local.
  const ItemQuantities planned = BatchRankUpPlan::For(*base).items;
  list.Open({.tabs = {InventoryCategory::ReinforcedMaterial},
             .listed = Filter<LightweightEquipment>::Deny(),
             .items = [planned](const MasterItem& item) { return planned.contains(item.id); }},
            {.onItemClicked = [](const MasterItem&) {}}, Term("Blacksmith/MaterialUsageInformationLabel"));
}

void BatchRankPresenter::ShowPreview(const puser::Equipment& base) {
  const auto plan = BatchRankUpPlan::For(base);
  // The preview compares the base with the end of the path, UR at level 1, and skips the rarities
  // between.
  const puser::Equipment after = AtRarity(base, proto::Rarity::Ur);
  choice.ItemSelection().Assign(plan.items);
  view.ShowStatus(ChangeRows(base, after));
  view.AfterItem().Show(after, Term("Blacksmith/RankUpFuture"));
  view.Decision().SetDodoCost(plan.cost, true);
  view.Decision().SetReady(plan.IsProficient());

  if (plan.IsProficient()) return ShowHelp(Term("Blacksmith/BatchRankUpHelpReady"));
  // The double shortage is tested first, so the last line has to name only one.
  if (plan.lacksLevelUp && plan.lacksRarityUp) return ShowHelp({}, {Term("Blacksmith/BatchSubRankUpMaterialAlert")});
  ShowHelp({}, {plan.lacksLevelUp ? Term("Blacksmith/BatchSubRankUpLevelAlert")
                                  : Term("Blacksmith/BatchSubRankUpRariryAlert")});
}

void BatchRankPresenter::OpenOutcomeDetail() {
  const Record base = Base();
  // A long press can come while no base is chosen.
  if (!base) return;
  // The outcome is no owned record, so the dialog gets a shared copy that lives as long as it is
  // held.
  const auto after = std::make_shared<const puser::Equipment>(AtRarity(*base, proto::Rarity::Ur));
  list.OpenEquipmentDetailDialog(std::make_shared<const LightweightEquipment>(MasterOf(*base), after), false);
}

engine::Task<> BatchRankPresenter::Decide() {
  const Record base = Base();
  const auto items = ToRequestItems(BatchRankUpPlan::For(*base).items);
  const std::string question = Term("Blacksmith/DialogConfirmRankup", EquipmentName(*base));
  if (!co_await ui::AskForPrice(view.Decision().Confirmation(question))) co_return;
  // Captures by value, so the request has its own record and items when Raise calls it.
  co_await Raise([=] { return net::EquipmentApi::BatchRarityUp(base->id(), items); }, Term("Blacksmith/RankUpResult"),
                 kRankUpResult);
}

}  // namespace items
