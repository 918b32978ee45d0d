#include "features/dungeons/risk/dungeon_risk_screen.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "features/dungeons/modes/rules/dungeon_risk_stage.h"
#include "features/dungeons/risk/risk_reward_list_dialog.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/goals/events/rules/event_model.h"
#include "features/items/inventory/actions/item_use.h"
#include "features/items/inventory/rules/actions/item_actions.h"
#include "master/look_up.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/item.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

namespace {

engine::Checked<const items::MasterItem> RiskReduceItemOf(uint32_t areaId) {
  const auto row = master::FirstWith<&pmaster::Item::type, &pmaster::Item::sub_category>(
      uint32_t{proto::ItemCategory::DecreaseRiskValue}, areaId);
  return row ? items::MasterItemRepository::Find(row->id()) : nullptr;
}

// Asks before spending the item. A player without a party reads that they enter alone.
engine::Task<bool> ConfirmRisk(StagePtr stage) {
  const auto cost = stage->BattleStartCheck()->ChallengeRights()->GetStartCost();
  if (cost->IsFree()) return engine::Finished(true);
  const auto& name = cost->Item()->name;
  if (DungeonParty::IsInRoom())
    return ui::Confirm(app::Term("Dungeon/UseItemEnterConfirm", name, cost->RequiredQuantity()));
  return ui::Confirm(app::Term("Dungeon/RiskDungeonSoloMessage", name, cost->RequiredQuantity()),
                     app::Term("Dungeon/RiskDungeonSoloConfirm"));
}

}  // namespace

void DungeonRiskScreen::Created() {
  subscriptions << ObserveStartConditions().Subscribe([this](auto) { FollowRisk(); });
  RunOn(useRiskReduceItemButton->ObserveClick(), [this] { return UseRiskReduceItem(); });
}

void DungeonRiskScreen::ShowArea(const AreaPtr& area) {
  reduceItem = RiskReduceItemOf(area->Id());
  riskView->SetArea(area->Id());
  const auto config = master::RiskDungeonMaster::FindRiskDungeonConfigByAreaId(area->Id());
  const uint32_t eventId = config ? config->event_id() : 0;
  exchange = exchangeButton->Connect(eventId, goals::ObserveEventBadge(eventId));
  ShowReduceItem();
}

void DungeonRiskScreen::FollowRisk() {
  if (!arg || arg->viewAreaId == 0) return;  // the list is shown
  ShowReduceItem();
  // The monsters and rewards follow the risk.
  const auto stage = std::dynamic_pointer_cast<const DungeonRiskStage>(areaDetailView->AreaView().SelectedStage());
  const int32_t risk = items::RiskReduceItemUtil::GetCurrentRisk(arg->viewAreaId);
  if (stage && std::cmp_not_equal(stage->Risk(), risk)) ReloadDungeon();
}

void DungeonRiskScreen::ShowReduceItem() {
  const int32_t risk = items::RiskReduceItemUtil::GetCurrentRisk(arg->viewAreaId);
  const auto& stored = app::StoredContext::Instance();
  const uint64_t held = reduceItem ? app::GetItemQuantity(stored, proto::RewardItemCategory::Item, reduceItem->id) : 0;
  riskReduceItemQuantityText->SetText(std::to_string(held));
  useRiskReduceItemButton->Object().SetActive(reduceItem && risk >= DungeonRiskConstant::MinRiskUseItem);
}

engine::Task<> DungeonRiskScreen::UseRiskReduceItem() {
  if (reduceItem) co_await items::ItemUse::ExecAsync(items::Item{reduceItem.get()});
}

DungeonRiskDungeonRootBehaviour::DungeonRiskDungeonRootBehaviour()
    : DungeonRiskScreen({.type = DungeonType::RiskDungeon,
                         .tutorial = proto::FunctionalTutorialID::RiskDungeon,
                         .order = AreaOrder::ClosingLast,
                         .mayStart = &ConfirmRisk}) {}

void DungeonRiskDungeonRootBehaviour::Created() {
  DungeonRiskScreen::Created();
  subscriptions << rewardListButton->ObserveClick().Subscribe([this](auto) {
    if (const auto& stage = areaDetailView->AreaView().SelectedStage())
      dialog = RiskRewardListDialog::Open(stage->StageMaster());
  });
}

}  // namespace dungeons
