#include "features/items/enhancement/batch_level_up/batch_level_presenter.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/blacksmith/results/batch_result_view.h"
#include "features/items/enhancement/rules/level_up.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "net/api/equipment_api.h"
#include "ui/dialogs/until_closed.h"

namespace items {
namespace {

using app::Term;

InventoryMaterials ItemsOf(const BatchLevelUpPlan& plan) {
  InventoryMaterials items;
  for (const auto& [id, quantity] : plan.items)
    items.push_back({.item = Item{MasterItemRepository::Find(id), quantity, {}}});
  return items;
}

engine::Task<bool> ConfirmBatch(EquipmentList pieces, BatchLevelUpPlan plan, uint32_t price) {
  using View = EquipmentLevelUpConfirmDialogView;
  const auto show = [=](View& dialog) { dialog.Show(ToMaterials(pieces), ItemsOf(plan), price); };
  ui::ConfirmDialog<View>::Builder builder(ui::ResidentView<View>(), show);
  co_return (co_await ui::AnswerOf(builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow())).has_value();
}

}  // namespace

BatchLevelPresenter::BatchLevelPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithBatchLevelView& view)
    : OperationPresenter(blacksmith),
      view(view),
      picks(view.Picks(), InventoryMaterialIconView::Fill),
      materials(view.Materials(), InventoryMaterialIconView::Fill) {
  view.Decision().SetLabel(Term("Blacksmith/SubLvup"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentLvUpCost);
  view.Picks().SetEmptyMessage(Term("Blacksmith/BatchLevelUpHelp"));
  view.Materials().SetInformation(Term("Blacksmith/BatchLevelUpItems"));
  subscriptions << list.ObserveChanged().Subscribe([this](auto) { ShowPlan(); });
  subscriptions << picks.ObserveSelected().Subscribe([this](const auto& pick) { Toggle(*pick.equipment); });
  subscriptions << view.ObserveCancelClicked().Subscribe(
      [&blacksmith](auto) { blacksmith.Switch(SubTitleType::LevelUp); });
  RunOn(view.Decision().OnActiveButtonObservable(), [this] { return Decide(); });
}

void BatchLevelPresenter::Start() {
  root.SetBaseEquipmentId(0);
  view.Decision().Reset();
  list.Open(
      {.selectable = [](const LightweightEquipment& piece) { return piece.User().level() < LevelMax(piece.User()); },
       .selectMax = kMaxBatchLevelUp},
      {.onIconClicked = [this](const EquipmentPtr& piece) { Toggle(*piece); }},
      Term("Blacksmith/InformationBase").ToString() + " " +
          Term("Blacksmith/BatchLevelUpMaxSelectLabel", kMaxBatchLevelUp).ToString());
}

void BatchLevelPresenter::Toggle(const LightweightEquipment& piece) {
  const bool chooses = !choice.IsChosen(piece.Id());
  if (chooses && choice.IsFull()) return;
  choice.SetChosen(piece.Id(), chooses);
  PlaySelection(chooses);
}

void BatchLevelPresenter::ShowPlan() {
  const EquipmentList pieces = choice.ChosenEquipments();
  // All pieces of a batch have the category of the first.
  choice.SetTabFilter(pieces.empty() ? PossessionOffer().tabs
                                     : std::vector{ToInventoryCategory(pieces.front()->Category())});

  const BatchLevelUpPlan plan = PlanBatchLevelUp(pieces);
  view.Picks().SetInformation(Term("Blacksmith/BatchLevelUpPicks", pieces.size(), kMaxBatchLevelUp));
  picks.SetList(ToMaterials(pieces));
  materials.SetList(ItemsOf(plan));
  view.Decision().SetDodoCost(plan.cost, true);
  view.Decision().SetReady(!pieces.empty() && !plan.isShort);
  if (plan.isShort) return view.ShowError(Term("Blacksmith/BatchLevelUpLackOfItems"));
  view.ShowError(view.Decision().IsDodoCost() ? "" : Term("Blacksmith/EnhancedHelpLackOfDodo").ToString());
}

engine::Task<> BatchLevelPresenter::Decide() {
  const std::vector ids = choice.ChosenIds();
  const EquipmentList pieces = choice.ChosenEquipments();
  const BatchLevelUpPlan plan = PlanBatchLevelUp(pieces);
  if (!co_await ConfirmBatch(pieces, plan, view.Decision().NeedDodoCost())) co_return;

  RequestLocks locks(choice);
  const uint32_t powerBefore = character::TotalFightingPower();
  std::vector<net::ItemQuantity> items;
  for (const auto& [id, quantity] : plan.items) items.push_back({id, quantity});
  co_await net::EquipmentApi::BatchLevelUp(ids, items);
  Start();

  const auto result = OpenResult<BlacksmithBatchLevelResultView>();
  co_await result->Play(Term("Blacksmith/LevelUpResult"), pieces, {powerBefore, character::TotalFightingPower()});
  locks.ReleaseInput();
  co_await result->WaitForTap();
}

}  // namespace items
