#include "features/dungeons/risk/solo/dungeon_risk_solo_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/text/number_text.h"
#include "features/battle/results/rules/time_attack_util.h"
#include "features/battle/results/time_attack/time_attack_ranking_reward_dialog.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/dungeons/risk/solo/dungeon_risk_solo_dialogs.h"
#include "features/items/equipment/boosts/equipment_boost_dialogs.h"
#include "master/queries/dungeons.h"
#include "net/api/ranking_api.h"
#include "pmaster/dungeon.pb.h"
#include "ui/dialogs/show_on_window.h"

namespace dungeons {

using app::Term;

namespace {

constexpr uint32_t kRankingType = 30;

}  // namespace

engine::Task<> DungeonRiskSoloRootBehaviour::StartAsync(scene::Scene& scene) {
  mode.type = TypeOfVisit(scene, {DungeonType::RiskSolo, DungeonType::RiskRanking});
  return DungeonRiskScreen::StartAsync(scene);
}

void DungeonRiskSoloRootBehaviour::Created() {
  DungeonRiskScreen::Created();
  subscriptions << boostEquipmentButton->ObserveClick().Subscribe([this](auto) {
    const auto boosts = items::EquipmentBoostRepository::Create(app::AppDateTime::Now(), arg->viewAreaId);
    dialog = ui::Owned(items::EquipmentBoostDialog::Open(boosts));
  });
  subscriptions << pointLevelDifficultyButton->ObserveClick().Subscribe(
      [this](auto) { dialog = DungeonRiskSoloPointLevelDifferenceDialog::Open(arg->viewAreaId); });
  subscriptions << rankingRewardButton->ObserveClick().Subscribe([this](auto) {
    const auto config = master::RiskDungeonMaster::FindRiskDungeonConfigByAreaId(arg->viewAreaId);
    const auto bands =
        common::RankingRewardRepositoryByMaster::FindMapById(config ? config->ranking_reward_id() : 0, kRankingType);
    dialog = battle::TimeAttackRankingRewardDialog::Open(
        battle::TimeAttackRankingRewardRepository::Create(bands.value_or(common::RankingRewardMapDefinition())));
  });
  RunOn(rankingButton->ObserveClick(), [this] { return OpenRanking(); });
}

void DungeonRiskSoloRootBehaviour::ShowArea(const AreaPtr& area) {
  DungeonRiskScreen::ShowArea(area);
  const auto risk =
      master::RiskDungeonMaster::FindRiskDungeonByRisk(area->Id(), DungeonRiskUtil::GetStoredRisk(area->Id()));
  pointLevelDifferenceText->SetText(
      Term("Dungeon/LabelRiskDungeonRankTop", risk ? app::ToCommaString(risk->point()) : "-"));
  pointLevelDifficultyButton->Object().SetActive(mode.type == DungeonType::RiskRanking);
  rankingRoot->SetActive(mode.type == DungeonType::RiskRanking);
  playerPoint->SetText({});  // clear another area's points until this area's are loaded
  playerRank->SetText({});
  if (mode.type == DungeonType::RiskRanking) Run(ShowOwnRank(area->Id()));
}

engine::Task<battle::TimeAttackRanking> DungeonRiskSoloRootBehaviour::GetRanking(uint32_t areaId) {
  constexpr uint32_t kLimit = 100, kPage = 1;
  if (const auto known = rankings.find(areaId); known != rankings.end()) co_return known->second;
  const auto list = co_await net::RankingApi::RiskSoloRankingAsync(kRankingType, areaId, kLimit, kPage);
  auto ranking = co_await battle::TimeAttackRanking::Create(*list);
  rankings.insert_or_assign(areaId, ranking);
  co_return ranking;
}

engine::Task<> DungeonRiskSoloRootBehaviour::ShowOwnRank(uint32_t areaId) {
  const auto ranking = co_await GetRanking(areaId);
  if (arg->viewAreaId != areaId) co_return;
  playerPoint->SetText(Term("Dungeon/LabelRiskDungeonRankingPointTitle", app::ToCommaString(ranking.time)));
  playerRank->SetText(
      Term("Dungeon/LabelRiskDungeonEarnedPointTitle", ranking.rank == 0 ? "-" : app::ToCommaString(ranking.rank)));
}

engine::Task<> DungeonRiskSoloRootBehaviour::OpenRanking() {
  dialog = DungeonRiskSoloRankingDialog::Open(co_await GetRanking(arg->viewAreaId));
}

}  // namespace dungeons
