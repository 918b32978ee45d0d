#include "world/referee/settlement.h"

#include <algorithm>

#include "app/clock/game_day.h"
#include "features/battle/flow/rules/continue_model.h"
#include "features/social/lobby/rules/relief_point_util.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "master/queries/stages.h"
#include "master/queries/stories.h"
#include "pmaster/anima.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "pmaster/stage.pb.h"
#include "world/arena/arena_settlement.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/database.h"
#include "world/first_play.h"
#include "world/handlers/dungeons/equipment_records.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/relief_points.h"
#include "world/people.h"
#include "world/referee/fight.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/reward_rates.h"
#include "world/referee/roster.h"
#include "world/stage_tries.h"

namespace world {
namespace {

// Counts for missions about all stages, and for those about this content.
void CountVictory(Request& request, const pmaster::Stage& stage) {
  CountCondition(request, proto::ConditionTypeID::StageClear);
  if (const auto contents = master::FindContents(stage))
    CountCondition(request, proto::ConditionTypeID::StageClear, 1, contents->id());
}

// Weekday stages are recorded one by one, since they can be cleared in any order.
bool NoteWeekMonsterClear(Request& request, const pmaster::Stage& stage) {
  const auto [record, isFirst] =
      request.Data().mutable_contents_week_monster()->mutable_list()->insert({stage.id(), {}});
  record->second.set_stage_id(stage.id());
  return isFirst;
}

// Other contents record only their furthest stage: stage ids grow along the way.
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

// Tokens of the animas whose page names this stage.
void GrantAnimaTokens(Request& request, const pmaster::Stage& stage, const RewardRates& rates,
                      proto::BattleClear& clear) {
  constexpr uint32_t kTokens = 3;
  for (const auto* page : master::MasterRepository::Get<pmaster::AnimaPage>()) {
    if (page->stage_id() != stage.id() && page->trigger_quest_stage_id() != stage.id()) continue;
    *(*clear.mutable_rewards())[proto::RewardType::Drop].add_ok() = Grant(
        request, proto::RewardItemCategory::Item, MultipliedItems(request, kTokens, rates.animas), page->item_id());
  }
}

// The decks of players and bots on the player's side.
std::vector<const FightingDeck*> PartyOf(const Fight& fight, uint64_t playerId) {
  const auto own = std::ranges::find(fight.decks, playerId, &FightingDeck::playerId);
  const bool isAlly = own == fight.decks.end() || own->IsAlly();
  std::vector<const FightingDeck*> party;
  for (const auto& deck : fight.decks)
    if (deck.OwnerId() != 0 && deck.IsAlly() == isAlly) party.push_back(&deck);
  return party;
}

void PayRewards(Request& request, const Fight& fight, proto::BattleClear& clear) {
  const auto& stage = fight.stage;
  auto rates = RewardRatesOf(request, stage, static_cast<int>(PartyOf(fight, request.PlayerId()).size()));
  for (double* rate : {&rates.dodo, &rates.exp}) *rate *= fight.payRate;
  const RewardRates onceOnly{.campaign = rates.campaign};
  const auto grant = [&](proto::RewardType::Enum type, uint32_t groupId) {
    if (groupId == 0) return;
    const uint32_t withoutRoom =
        GrantStageRewards(request, type == proto::RewardType::FirstClear ? onceOnly : rates, groupId,
                          (*clear.mutable_rewards())[static_cast<uint32_t>(type)].mutable_ok());
    clear.set_ng_rewards_count(clear.ng_rewards_count() + withoutRoom);
  };
  clear.set_clear_rank(ClearRankOf(fight.elapsed, fight.waves.size()));
  const auto run = FinishedRun(stage);
  const bool isFirstClear = !run.empty() && NoteFirstClear(request, stage);
  if (run.empty() ? !HasRewardRight(request, stage) : !TakeRewardRight(request, stage)) return;
  for (const uint32_t groupId : fight.droppedRewardGroups) grant(proto::RewardType::Drop, groupId);
  clear.set_monster_slain_dodo(Multiplied(fight.droppedCoins, rates.dodo));
  Grant(request, proto::RewardItemCategory::Dodo, clear.monster_slain_dodo());
  for (const auto* won : run) {
    grant(proto::RewardType::Clear, won->clear_reward_group_id());
    if (isFirstClear) {
      grant(proto::RewardType::FirstClear, won->first_clear_reward_group_id());
      grant(proto::RewardType::FirstClear, master::EpisodeRewardGroupId(*won));
      Grant(request, proto::RewardItemCategory::JobExp, won->first_clear_exp());
    }
    GrantAnimaTokens(request, *won, rates, clear);
    Grant(request, proto::RewardItemCategory::JobExp, Multiplied(won->clear_exp(), rates.exp));
  }
  SettleMode(request, fight, rates, clear);
}

// Starts the special sales that this stage unlocks. Each is offered once.
void StartSales(Request& request, proto::BattleClear& clear) {
  auto& running = *request.Data().mutable_shop_special_sale()->mutable_list();
  for (const auto* sale : master::AllWith<&pmaster::ShopSpecialSale::release_stage_id>(clear.stage_id())) {
    if (running.contains(sale->id())) continue;
    running[sale->id()].set_shop_special_sale_id(sale->id());
    running[sale->id()].set_expired_at(request.Date(int64_t{sale->limit_minute()} * 60));
    clear.add_shop_special_sale_id_list(sale->id());
  }
}

uint64_t PersonOf(const FightingDeck& deck) { return deck.OwnerId() != 0 ? deck.OwnerId() : deck.hiredId; }

// Lists bots and mercenaries, too, but no player who has deleted their data.
void RankPlayers(Request& request, const Fight& fight, proto::BattleClear& clear) {
  std::vector<const FightingDeck*> people;
  for (const auto& deck : fight.decks)
    if (PersonOf(deck) != 0 && request.World().database.FindPlayer(PersonOf(deck))) people.push_back(&deck);
  std::ranges::stable_sort(people, std::greater(), &FightingDeck::damageDealt);
  double total = 0;
  for (const auto* deck : people) total += static_cast<double>(deck->damageDealt);
  for (const auto* deck : people) {
    const uint64_t id = PersonOf(*deck);
    auto& contribution = *clear.add_contribution_ranking();
    contribution.set_rank(static_cast<uint32_t>(clear.contribution_ranking_size()));
    contribution.set_score(total > 0 ? static_cast<uint32_t>(100 * static_cast<double>(deck->damageDealt) / total) : 0);
    contribution.set_player_id(id);
    if (id != request.PlayerId()) (*clear.mutable_member())[id] = MayBefriend(request, id);
  }
}

// Relief points for a battle that its leader hasn't won before, and for each newer player in the party.
void EarnRelief(Request& request, const Fight& fight, proto::BattleClear& clear) {
  using Points = social::ReliefPointUtil;
  auto& relief = *clear.mutable_relief();
  for (const auto* deck : PartyOf(fight, request.PlayerId())) {
    const uint64_t id = deck->OwnerId();
    if (id == request.PlayerId() || !request.World().database.FindPlayer(id)) continue;
    relief.set_is_first_clear(relief.is_first_clear() || (id == fight.leaderId && IsNewToStages(request, id)));
    if (master::IsBeginner(HighestJobLevel(request.DataOf(id)))) relief.set_beginner_count(relief.beginner_count() + 1);
  }
  EarnReliefPoints(request, relief.beginner_count() * static_cast<uint32_t>(Points::GetBeginnerReliefPoint()) +
                                (relief.is_first_clear() ? static_cast<uint32_t>(Points::GetFirstClearPoint()) : 0));
}

void NoteStrongestBlow(Request& request, const Fight& fight) {
  const auto deck = std::ranges::find(fight.decks, request.PlayerId(), &FightingDeck::playerId);
  if (deck == fight.decks.end()) return;
  for (const auto& fighter : deck->fighters)
    request.Player().set_max_damage(
        std::max(request.Player().max_damage(), static_cast<uint64_t>(std::max(fighter.strongestBlow, 0))));
}

// The player's level and power, which the result compares before and after.
proto::BattleClearParam StandingIn(Request& request, const Fight& fight) {
  auto standing = JobSummaryOf(request);
  standing.set_risk(RiskOf(request.Data(), fight.stage));
  standing.set_fastest_clear_time(FastestClearTime(request, fight.stage));
  if (fight.opponentId != 0) AddArenaStanding(request, standing);
  return standing;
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

// False if the player was cut off and has begun another battle since.
bool IsIn(Request& request, const std::string& roomId) { return request.Data().battle_member().room_id() == roomId; }

}  // namespace

void OpenBattle(Request& request, const std::string& roomId) {
  auto& member = *request.Data().mutable_battle_member();
  member.set_room_id(roomId);
  member.set_status("open");
  request.Private<proto::BattleClear>().Clear();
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
  *clear.mutable_before() = StandingIn(request, fight);
  if (fight.opponentId != 0) {
    SettleArena(request, fight, isWon);
  } else if (isWon && PaysEntry(fight, request.PlayerId()) && HasTry(request, fight.stage)) {
    SpendTry(request, fight.stage);  // may be missing if a new day has begun since the entry
  }
  NoteStrongestBlow(request, fight);
  if (isWon) PayRewards(request, fight, clear);
  if (isWon) EarnRelief(request, fight, clear);
  if (isWon) CountVictory(request, fight.stage);
  if (isWon) RecordEquipment(request, fight.stage);
  if (isWon) StartSales(request, clear);
  if (isWon) PassFirstPlayStep(request, proto::Tutorial::Battle1);
  *clear.mutable_after() = StandingIn(request, fight);
  RankPlayers(request, fight, clear);
  return clear;
}

void SettleScenario(Request& request, const pmaster::Stage& stage) {
  if (!NoteFirstClear(request, stage)) return;
  for (const uint32_t groupId : {stage.first_clear_reward_group_id(), master::EpisodeRewardGroupId(stage)})
    if (groupId != 0) GrantGroup(request, groupId);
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
