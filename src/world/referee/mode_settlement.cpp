#include "world/referee/mode_settlement.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "features/battle/stage/variations/battle_treasure_presenter.h"
#include "features/dungeons/modes/rules/dungeon_abyss_fever.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_fever.h"
#include "features/dungeons/stages/rules/start/dungeon_hero_reward_acquire_rights.h"
#include "features/items/inventory/rules/actions/item_actions.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/dungeons.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/gve.h"
#include "world/people.h"
#include "world/ranking_points.h"
#include "world/referee/fight.h"
#include "world/referee/reward_rates.h"

namespace world {
namespace {

puser::ContentsHero& HeroRecordOf(Request& request, uint32_t areaId) {
  auto& list = *request.Data().mutable_contents_hero()->mutable_list();
  const auto found = std::ranges::find_if(list, [areaId](const auto& each) { return each.second.area_id() == areaId; });
  if (found != list.end()) return found->second;
  const auto id = static_cast<uint32_t>(request.NewId());
  list[id].set_id(id);
  list[id].set_area_id(areaId);
  return list[id];
}

// The coin multiplier, which is above 1 during the fever's hours.
double TreasureFeverRate(Request& request) {
  const auto fever = dungeons::DungeonFever::OfTreasureDungeon();
  const auto& windows = fever.timer.PlayableDateTimeList();
  const bool isOn = windows.empty() || std::ranges::any_of(windows, [&request](const auto& window) {
                      return window.Contains(request.Now());
                    });
  return isOn && fever.IsShowBonusRate() ? fever.times : 1;
}

// The rank depends on the boss's remaining HP.
proto::BattleClearRank::Enum TreasureRankOf(const Fight& fight) {
  float left = 0;
  for (const auto& deck : fight.decks) {
    if (deck.Front().look.bossType != 0) left = std::max(left, deck.Front().HpRate());
  }
  const auto limits = battle::BattleTreasurePresenter::ClearRanks();
  const auto reached = std::ranges::find_if(limits, [left](float limit) { return limit <= left; });
  return static_cast<proto::BattleClearRank::Enum>(proto::BattleClearRank::B - (reached - limits.begin()));
}

// Removes the coins of fallen monsters from a result whose page doesn't show them, and returns them.
uint64_t TakeCoins(proto::BattleClear& clear) {
  uint64_t coins = clear.monster_slain_dodo();
  clear.clear_monster_slain_dodo();
  for (auto& [type, rewards] : *clear.mutable_rewards()) {
    auto& list = *rewards.mutable_ok();
    const auto taken = std::ranges::stable_partition(
        list, [](const auto& reward) { return reward.target_type() != proto::RewardItemCategory::Dodo; });
    for (const auto& reward : taken) coins += reward.quantity();
    list.erase(taken.begin(), taken.end());
  }
  return coins;
}

// Lists the coins among the rewards, since the battlefield's result shows nothing else.
void ListCoins(proto::BattleClear& clear) {
  const uint64_t coins = TakeCoins(clear);
  if (coins == 0) return;
  auto& reward = *(*clear.mutable_rewards())[proto::RewardType::Drop].add_ok();
  reward.set_target_type(proto::RewardItemCategory::Dodo);
  reward.set_quantity(static_cast<uint32_t>(coins));
}

// Each rank below the best pays a fifth less. Coins won during the battle, a fever and a campaign are added.
void PayTreasure(Request& request, const Fight& fight, const RewardRates& rates, proto::BattleClear& clear) {
  const auto row = master::FirstWith<&pmaster::TreasureBattleReward::difficulty>(fight.stage.difficulty());
  if (!row) return;
  clear.set_clear_rank(TreasureRankOf(fight));
  const uint64_t usual = row->max_rank_clear_dodo() * (6 - clear.clear_rank()) / 5;
  const uint32_t withFever = Multiplied(usual, TreasureFeverRate(request));
  const uint32_t withCampaign = master::BoostMaster::GetBoostValue(rates.campaign, withFever);
  const uint64_t paid = Multiplied(withCampaign + fight.treasure.Total(), rates.dodo);
  const uint64_t clearDodo = std::min(usual, paid);  // battles in the background pay less
  const uint64_t additional = paid - clearDodo + TakeCoins(clear);
  clear.set_treasure_clear_dodo(clearDodo);
  clear.set_treasure_additional_dodo(additional);
  Grant(request, proto::RewardItemCategory::Dodo, paid);

  auto& best = (*request.Data().mutable_contents_treasure()->mutable_list())[fight.stage.id()];
  best.set_stage_id(fight.stage.id());
  best.set_max_rank(best.max_rank() == 0 ? clear.clear_rank()
                                         : std::min<uint32_t>(best.max_rank(), clear.clear_rank()));
  best.set_max_treasure_dodo(std::max(best.max_treasure_dodo(), clearDodo));
  best.set_max_treasure_additional_dodo(std::max(best.max_treasure_additional_dodo(), additional));
}

// Pays for the battle's risk, and raises the player's own by one, up to the highest of the area.
void PayAndRaiseRisk(Request& request, const Fight& fight, const RewardRates& rates, proto::BattleClear& clear) {
  const auto& stage = fight.stage;
  const auto row = master::RiskDungeonMaster::FindRiskDungeonByRisk(stage.area_id(), fight.risk);
  if (!row) return;
  const uint32_t withoutRoom = GrantStageRewards(request, rates, row->clear_reward_group_id(),
                                                 (*clear.mutable_rewards())[proto::RewardType::Clear].mutable_ok());
  clear.set_ng_rewards_count(clear.ng_rewards_count() + withoutRoom);
  Grant(request, proto::RewardItemCategory::JobExp, Multiplied(row->clear_exp(), rates.exp));
  clear.mutable_risk_dungeon_point()->set_total(row->point());
  EarnRankingPoints(request.RecordsOf(request.PlayerId()), stage.area_id(), row->point());

  const uint32_t own = RiskOf(request.Data(), stage);
  auto& record = (*request.Data().mutable_contents_risk_dungeon()->mutable_list())[stage.area_id()];
  record.set_area_id(stage.area_id());
  record.set_risk(master::RiskDungeonMaster::FindRiskDungeonByRisk(stage.area_id(), own + 1) ? own + 1 : own);
  record.set_last_updated_at(request.Date());
}

void NoteClearTime(Request& request, const pmaster::Stage& stage, uint32_t milliseconds) {
  auto& record =
      (*request.Data().mutable_contents_clear_ancient_tower_ex()->mutable_list())[std::to_string(stage.id())];
  const uint32_t before = record.fastest_clear_time();
  record.set_contents_id(master::FindContents(stage)->id());
  record.set_stage_id(stage.id());
  record.set_fastest_clear_time(before == 0 ? milliseconds : std::min(before, milliseconds));
}

void SpendFever(Request& request, const Fight& fight) {
  auto& fever = *request.Data().mutable_abyss_fever();
  const int32_t left = AbyssFeverLeft(request);
  fever.set_remain_time(static_cast<uint32_t>(std::max(left - static_cast<int32_t>(fight.elapsed), 0)));
  fever.set_used_at(request.Date());
}

}  // namespace

bool HasRisk(const pmaster::Stage& stage) {
  using Type = proto::ContentsType;
  const auto type = master::GetContentType(stage);
  return type == Type::RiskDungeon || type == Type::RiskDungeonSoloEvent || type == Type::RiskDungeonRankingEvent;
}

uint32_t RiskOf(const proto::StoredData& player, const pmaster::Stage& stage) {
  if (!HasRisk(stage)) return 0;
  const auto& list = player.contents_risk_dungeon().list();
  const auto record = list.find(stage.area_id());
  return record == list.end() ? 1 : static_cast<uint32_t>(items::RiskReduceItemUtil::GetCurrentRisk(record->second));
}

uint32_t StageSequenceByRisk(const pmaster::Stage& stage, uint32_t risk) {
  return Existing(master::RiskDungeonMaster::FindRiskDungeonByRisk(stage.area_id(), risk)).stage_sequence_id();
}

int32_t AbyssFeverLeft(Request& request) {
  return dungeons::DungeonAbyssFever::RemainTimeSeconds(
      request.Data().abyss_fever(),
      static_cast<int32_t>(Boosted(request, proto::BoostSourceMain::AbyssDungeonBonusTime,
                                   master::MasterUtil::GetConstantValue<uint32_t>("abyss_fever_default_time"))),
      request.Now());
}

master::List<pmaster::Stage> FinishedRun(const pmaster::Stage& stage) {
  if (master::GetContentType(stage) != proto::ContentsType::Hero) return {&stage};
  const auto run = master::StageMaster::FindByAreaIdAndDifficulty(stage.area_id(), stage.difficulty());
  if (run.back()->id() != stage.id()) return {};
  return {run.begin(), run.end()};
}

bool HasRewardRight(Request& request, const pmaster::Stage& stage) {
  if (master::GetContentType(stage) != proto::ContentsType::Hero) return true;
  const auto player = ToStoredContext(request.Data());
  return dungeons::DungeonHeroRewardAcquireRights(player, stage.area_id()).CanAcquireRewards();
}

bool TakeRewardRight(Request& request, const pmaster::Stage& stage) {
  if (master::GetContentType(stage) != proto::ContentsType::Hero) return true;
  const auto player = ToStoredContext(request.Data());
  const dungeons::DungeonHeroRewardAcquireRights rights(player, stage.area_id());
  if (!rights.CanAcquireRewards()) return false;
  auto& record = HeroRecordOf(request, stage.area_id());
  if (rights.CurrentFreeCount() > 0)
    record.set_free_used_at(request.Date());
  else
    record.set_used_paid(record.used_paid() + 1);
  return true;
}

uint32_t FastestClearTime(Request& request, const pmaster::Stage& stage) {
  const auto& times = request.Data().contents_clear_ancient_tower_ex().list();
  const auto record = times.find(std::to_string(stage.id()));
  return record == times.end() ? 0 : record->second.fastest_clear_time();
}

void SettleMode(Request& request, const Fight& fight, const RewardRates& rates, proto::BattleClear& clear) {
  const auto type = master::GetContentType(fight.stage);
  if (type == proto::ContentsType::Treasure) PayTreasure(request, fight, rates, clear);
  if (type == proto::ContentsType::BattleField) ListCoins(clear);
  if (type == proto::ContentsType::TowerExTimeAttack)
    NoteClearTime(request, fight.stage, clear.clear_time_millisecond());
  if (type == proto::ContentsType::Abyss) SpendFever(request, fight);
  if (type == proto::ContentsType::GvE) EarnContestPoints(request, fight, clear);
  if (HasRisk(fight.stage)) PayAndRaiseRisk(request, fight, rates, clear);
}

uint64_t GrantBestTreasure(Request& request, const pmaster::Stage& stage) {
  const auto& list = request.Data().contents_treasure().list();
  const auto best = list.find(stage.id());
  if (best == list.end()) return 0;
  const auto rates = RewardRatesOf(request, stage);
  const uint32_t withFever = Multiplied(best->second.max_treasure_dodo(), TreasureFeverRate(request));
  const uint64_t dodo = Multiplied(master::BoostMaster::GetBoostValue(rates.campaign, withFever), rates.dodo);
  Grant(request, proto::RewardItemCategory::Dodo, dodo);
  return dodo;
}

}  // namespace world
