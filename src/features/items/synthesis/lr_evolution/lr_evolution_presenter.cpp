#include "features/items/synthesis/lr_evolution/lr_evolution_presenter.h"

#include "app/stored_data/stored_context.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/blacksmith/rules/lr_evolution.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/rank_up.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "proto/stored_character.pb.h"
#include "proto/user_data.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace items {

using app::Term;

namespace {

auto DeliveriesOf(const puser::Equipment& base) {
  return app::FindRecord(app::StoredContext::Instance().Get<proto::StoredEquipmentLiberation>(), base.id());
}

}  // namespace

LREvolutionPresenter::LREvolutionPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithLREvolutionView& view)
    : RarityChangePresenter(blacksmith, view, SubTitleType::LREvolution, Term("Blacksmith/LREvolutionHelpBase")),
      view(view) {
  view.Decision().SetLabel(Term("Blacksmith/LREvolutionButtonLabel"));
  for (size_t i = 0; i < view.kStageCount; ++i)
    subscriptions << view.ObserveStageClicked(i).Subscribe([this, i](auto) { OpenAddMaterialDialog(i); });
  subscriptions << view.ObserveCancelClicked().Subscribe(
      [&blacksmith](auto) { blacksmith.Switch(SubTitleType::RankUp); });
}

bool LREvolutionPresenter::CanBeBase(const puser::Equipment& piece) const { return IsEnableLREvolution(piece); }

void LREvolutionPresenter::SetupMaterialItem(Record base) {
  const auto release = [this](const EquipmentPtr&) {
    PlaySelection(false);
    SelectBase();
  };
  list.Open({.baseId = base->id(), .selectable = Filter<LightweightEquipment>::Deny()}, {.onIconClicked = release},
            Term("Blacksmith/LREvolutionInformation"));
  choice.SetInventoryCategory(ToInventoryCategory(GroupCategory(*base)));
}

void LREvolutionPresenter::ShowPreview(const puser::Equipment& base) {
  const auto record = DeliveriesOf(base);
  const bool isReady = IsLiberated(base, record.get());
  view.ShowStatus({RarityRow(base.rarity(), base.rarity() + 1)});
  view.ShowStages(LiberationStages(base, record.get()));
  view.Decision().SetReady(isReady);
  ShowHelp(isReady ? Term("Blacksmith/LREvolutionHelpReady") : Term("Blacksmith/LREvolutionHelpSelected"));
}

void LREvolutionPresenter::OpenAddMaterialDialog(size_t index) {
  using Dialog = BlacksmithLREvolutionAddMaterialDialogView;
  const Record base = Base();
  if (!base) return;
  const LiberationStage stage = LiberationStages(*base, DeliveriesOf(*base).get()).at(index);
  list.KeepDialog(ui::OpenChoice<Dialog>([stage](Dialog& dialog) { dialog.Setup(stage); },
                                         [=, this](rx::Unit) { Run(Deliver(base, stage)); }));
}

engine::Task<> LREvolutionPresenter::Deliver(Record base, LiberationStage stage) {
  const std::string item = master::ItemName(*master::Find<pmaster::Item>(stage.row->item_id()));
  if (!co_await ui::Confirm(Term("Blacksmith/ConfirmAddMaterialForLREvolution", item, EquipmentName(*base)))) co_return;
  const auto powerBefore = static_cast<int>(character::TotalFightingPower());
  co_await net::EquipmentApi::DeliveryForLREvolution(base->id(), stage.row->seq_id());
  ui::GeneralMessage::Instance().ChangeFightingPower(powerBefore, static_cast<int>(character::TotalFightingPower()));
}

engine::Task<> LREvolutionPresenter::Decide() {
  const Record base = Base();
  if (!co_await ui::Confirm(Term("Blacksmith/ConfirmLREvolution", EquipmentName(*base)))) co_return;
  co_await Raise([=] { return net::EquipmentApi::LREvolution(base->id()); }, Term("Blacksmith/LREvolutionResult"),
                 kRankUpResult);
}

engine::Task<> LREvolutionPresenter::PlayEffect(Record base) const {
  const auto effect = OpenResult<LREvolutionEffectView>();
  co_await effect->Play(*base);
}

}  // namespace items
