#include "world/referee/settlement.h"

#include <algorithm>

#include "app/clock/game_day.h"
#include "features/battle/flow/rules/continue_model.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "master/queries/stages.h"
#include "pmaster/anima.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "pmaster/stage.pb.h"
#include "world/arena/arena_settlement.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/first_play.h"
#include "world/referee/fight.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/roster.h"
#include "world/stage_tries.h"

namespace world {
namespace {

// In all, and for the content.
void CountVictory(Request& request, const pmaster::Stage& stage) {
  CountCondition(request, proto::ConditionTypeID::StageClear);
  if (const auto contents = master::FindContents(stage))
    CountCondition(request, proto::ConditionTypeID::StageClear, 1, contents->id());
}

// Its stages are cleared in any order.
bool NoteWeekMonsterClear(Request& request, const pmaster::Stage& stage) {
  const auto [record, isFirst] =
      request.Data().mutable_contents_week_monster()->mutable_list()->insert({stage.id(), {}});
  record->second.set_stage_id(stage.id());
  return isFirst;
}

// Of the campaigns that run; the world's players hold no boosts of a content.
master::BoostRate RewardBoostOf(Request& request, const pmaster::Stage& stage) {
  const auto* kind = dungeons::FindDungeonType(static_cast<dungeons::DungeonType>(master::GetContentType(stage)));
  if (!kind || (kind->type != dungeons::DungeonType::WeekMonster && kind->type != dungeons::DungeonType::Battlefield))
    return {};
  for (const auto* boost : master::MasterCache::GetBoostBySourceMain(kind->boostSource)) {
    if (boost->effect_target() == proto::BoostEffectTarget::All && master::IsInSession(*boost, request.Now()))
      return {static_cast<proto::BoostOpType::Enum>(boost->op_type()), boost->op_value()};
  }
  return {};
}

// A content remembers its furthest stage; stage ids grow along it.
bool NoteFirstClear(Request& request, const pmaster::Stage& stage) {
  const auto contents = master::FindContents(stage);
  if (!contents) return false;
  if (contents->type() == proto::ContentsType::WeekMonster) return NoteWeekMonsterClear(request, stage);
  auto& progress = (*request.Data().mutable_contents()->mutable_list())[contents->id()];
  if (progress.stage_id() >= stage.id()) return false;
  progress.set_contents_id(contents->id());
  progress.set_stage_id(stage.id());
  return true;
}

proto::BattleClearRank::Enum ClearRankOf(float seconds, size_t waves) {
  using Rank = proto::BattleClearRank;
  constexpr std::pair<float, Rank::Enum> kSecondsPerWave[] = {
      {15, Rank::Sss}, {25, Rank::Ss}, {40, Rank::S}, {60, Rank::A}};
  for (const auto& [limit, rank] : kSecondsPerWave) {
    if (seconds <= limit * static_cast<float>(waves)) return rank;
  }
  return Rank::B;
}

// Of the animas that live there.
void GrantAnimaTokens(Request& request, const pmaster::Stage& stage, proto::BattleClear& clear) {
  constexpr uint32_t kTokens = 3;
  for (const auto* page : master::AllWith<&pmaster::AnimaPage::stage_id>(stage.id()))
    *(*clear.mutable_rewards())[proto::RewardType::Drop].add_ok() =
        Grant(request, proto::RewardItemCategory::Item, kTokens, page->item_id());
}

void PayRewards(Request& request, const Fight& fight, proto::BattleClear& clear) {
  const auto grant = [&](proto::RewardType::Enum type, uint32_t groupId) {
    if (groupId != 0)
      GrantStageRewards(request, fight.stage, groupId,
                        (*clear.mutable_rewards())[static_cast<uint32_t>(type)].mutable_ok());
  };
  const auto& stage = fight.stage;
  clear.set_clear_rank(ClearRankOf(fight.elapsed, fight.waves.size()));
  const auto run = FinishedRun(stage);
  const bool isFirstClear = !run.empty() && NoteFirstClear(request, stage);
  if (run.empty() ? !HasRewardRight(request, stage) : !TakeRewardRight(request, stage)) return;
  SettleMode(request, fight, clear);
  for (const uint32_t groupId : fight.droppedRewardGroups) grant(proto::RewardType::Drop, groupId);
  Grant(request, proto::RewardItemCategory::Dodo, fight.droppedCoins);
  clear.set_monster_slain_dodo(fight.droppedCoins);
  for (const auto* won : run) {
    grant(proto::RewardType::Clear, won->clear_reward_group_id());
    if (isFirstClear) grant(proto::RewardType::FirstClear, won->first_clear_reward_group_id());
    GrantAnimaTokens(request, *won, clear);
    Grant(request, proto::RewardItemCategory::JobExp, won->clear_exp() + (isFirstClear ? won->first_clear_exp() : 0));
  }
}

// Each special sale is offered once.
void StartSales(Request& request, proto::BattleClear& clear) {
  auto& running = *request.Data().mutable_shop_special_sale()->mutable_list();
  for (const auto* sale : master::AllWith<&pmaster::ShopSpecialSale::release_stage_id>(clear.stage_id())) {
    if (running.contains(sale->id())) continue;
    running[sale->id()].set_shop_special_sale_id(sale->id());
    running[sale->id()].set_expired_at(request.Date(int64_t{sale->limit_minute()} * 60));
    clear.add_shop_special_sale_id_list(sale->id());
  }
}

void RankPlayers(const Fight& fight, uint64_t viewerId, proto::BattleClear& clear) {
  std::vector<const FightingDeck*> players;
  for (const auto& deck : fight.decks) {
    if (deck.playerId != 0) players.push_back(&deck);
  }
  std::ranges::stable_sort(players, std::greater(), &FightingDeck::damageDealt);
  double total = 0;
  for (const auto* deck : players) total += static_cast<double>(deck->damageDealt);
  for (const auto* deck : players) {
    auto& contribution = *clear.add_contribution_ranking();
    contribution.set_rank(static_cast<uint32_t>(clear.contribution_ranking_size()));
    contribution.set_score(total > 0 ? static_cast<uint32_t>(100 * static_cast<double>(deck->damageDealt) / total) : 0);
    contribution.set_player_id(deck->playerId);
    if (deck->playerId != viewerId) (*clear.mutable_member())[deck->playerId] = true;
  }
}

bool PaysEntry(const Fight& fight, uint64_t playerId) {
  const auto deck = std::ranges::find(fight.decks, playerId, &FightingDeck::playerId);
  return deck == fight.decks.end() || deck->paysEntry;
}

void UseFreeContinue(Request& request) {
  auto& vip = *request.Data().mutable_vip();
  Require(battle::FreeContinuesLeft(vip, request.Now()) > 0, "no free continue is left");
  const bool hasUsedToday = app::IsSameAppdate(vip.free_continue_used_at(), request.Now());
  vip.set_free_continue_use((hasUsedToday ? vip.free_continue_use() : 0) + 1);
  vip.set_free_continue_used_at(request.Date());
}

// Or else the player was cut off, and has gone on to another battle.
bool IsIn(Request& request, const std::string& roomId) { return request.Data().battle_member().room_id() == roomId; }

}  // namespace

void OpenBattle(Request& request, const std::string& roomId) {
  auto& member = *request.Data().mutable_battle_member();
  member.set_room_id(roomId);
  member.set_status("open");
  request.Private<proto::BattleClear>().Clear();
}

void GrantStageRewards(Request& request, const pmaster::Stage& stage, uint32_t rewardGroupId,
                       google::protobuf::RepeatedPtrField<proto::RewardInfo>* received) {
  const auto boost = RewardBoostOf(request, stage);
  for (auto reward : DrawRewards(request, rewardGroupId)) {
    reward.set_quantity(master::BoostMaster::GetBoostValue(boost, reward.quantity()));
    *received->Add() = Grant(request, reward);
  }
}

void CloseBattle(Request& request, const std::string& roomId) {
  if (IsIn(request, roomId)) request.Data().mutable_battle_member()->set_status("close");
}

void CloseBattle(Request& request, const std::string& roomId, proto::BattleClear result) {
  CloseBattle(request, roomId);
  if (IsIn(request, roomId)) request.Private<proto::BattleClear>() = std::move(result);
}

proto::BattleClear SettleBattle(Request& request, const Fight& fight, bool isWon) {
  proto::BattleClear clear;
  clear.set_stage_id(fight.stage.id());
  clear.set_battle_result(isWon);
  clear.set_clear_time(static_cast<uint32_t>(fight.elapsed));
  clear.set_clear_time_millisecond(static_cast<uint32_t>(fight.elapsed * 1000));
  *clear.mutable_before() = JobSummaryOf(request);
  clear.mutable_before()->set_risk(RiskOf(request, fight.stage));
  if (fight.opponentId != 0) {
    AddArenaStanding(request, *clear.mutable_before());
    SettleArena(request, fight, isWon);
  } else if (isWon && PaysEntry(fight, request.PlayerId()) && HasTry(request, fight.stage)) {
    SpendTry(request, fight.stage);  // there was one at the entry, but it may have gone with its day
  }
  if (isWon) PayRewards(request, fight, clear);
  if (isWon) CountVictory(request, fight.stage);
  if (isWon) StartSales(request, clear);
  if (isWon) PassFirstPlayStep(request, proto::Tutorial::Battle1);
  *clear.mutable_after() = JobSummaryOf(request);
  clear.mutable_after()->set_risk(RiskOf(request, fight.stage));
  if (fight.opponentId != 0) AddArenaStanding(request, *clear.mutable_after());
  RankPlayers(fight, request.PlayerId(), clear);
  return clear;
}

void SettleScenario(Request& request, const pmaster::Stage& stage) {
  if (!NoteFirstClear(request, stage)) return;
  if (stage.first_clear_reward_group_id() != 0) GrantGroup(request, stage.first_clear_reward_group_id());
  Grant(request, proto::RewardItemCategory::JobExp, stage.first_clear_exp());
}

proto::StoredData PayForContinue(Request& request, bool isFree) {
  if (isFree) {
    UseFreeContinue(request);
  } else {
    Pay(request, app::Currency::RedOrb, master::MasterUtil::GetConstantValue<uint32_t>("battle_continue_price"));
  }
  proto::StoredData paid;
  *paid.mutable_currency() = request.Data().currency();
  *paid.mutable_vip() = request.Data().vip();
  return paid;
}

}  // namespace world
