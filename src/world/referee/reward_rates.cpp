#include "world/referee/reward_rates.h"

#include <algorithm>

#include "features/character/stats/rules/parameter.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/social/party_menu/rules/party_members.h"
#include "master/master_cache.h"
#include "master/queries/missions.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/roster.h"
#include "world/referee/skill_effects.h"

namespace world {
namespace {

using character::Parameter;
using Kind = proto::RewardItemCategory;

// Campaigns that run for all players. There are no personal boosts in this world.
master::BoostRate CampaignOf(Request& request, const pmaster::Stage& stage) {
  const auto* kind = dungeons::FindDungeonType(static_cast<dungeons::DungeonType>(master::GetContentType(stage)));
  constexpr dungeons::DungeonType kPaysMore[] = {dungeons::DungeonType::WeekMonster, dungeons::DungeonType::Battlefield,
                                                 dungeons::DungeonType::Treasure};
  if (!kind || !std::ranges::count(kPaysMore, kind->type)) return {};
  for (const auto* boost : master::MasterCache::GetBoostBySourceMain(kind->boostSource)) {
    if (boost->effect_target() == proto::BoostEffectTarget::All && master::IsInSession(*boost, request.Now()))
      return {static_cast<proto::BoostOpType::Enum>(boost->op_type()), boost->op_value()};
  }
  return {};
}

bool IsOfTower(const pmaster::Stage& stage) {
  constexpr proto::ContentsType::Enum kTowers[] = {proto::ContentsType::Tower, proto::ContentsType::TowerEx,
                                                   proto::ContentsType::TowerExAnother};
  return std::ranges::count(kTowers, master::GetContentType(stage)) > 0;
}

void Add(RewardRates& rates, double toAll) {
  for (double* rate : {&rates.items, &rates.dodo, &rates.exp}) *rate += toAll;
}

uint32_t QuantityOf(Request& request, const proto::RewardInfo& reward, const RewardRates& rates) {
  const uint32_t quantity = master::BoostMaster::GetBoostValue(rates.campaign, reward.quantity());
  if (reward.target_type() == Kind::Dodo) return Multiplied(quantity, rates.dodo);
  if (reward.target_type() == Kind::Item) return MultipliedItems(request, quantity, rates.items);
  return quantity;
}

}  // namespace

RewardRates RewardRatesOf(Request& request, const pmaster::Stage& stage, int partySize) {
  RewardRates rates;
  const auto vip = master::VipMaster::FindByRank(request.Data().vip().rank());
  Add(rates, social::PartyBonusData::GetRateOf(partySize));
  if (vip) rates.exp += vip->exp_boost_rate() / 100;
  if (vip && IsOfTower(stage)) Add(rates, vip->ancient_tower_boost() / 100);

  // Bonuses of the castle and of the best line's equipment.
  const auto stats = BestStatsOf(request);
  rates.exp += stats.Get(Parameter::ExpUp);
  rates.dodo += stats.Get(Parameter::DodoUp);
  rates.animas = rates.items + stats.Get(Parameter::AnimaDropUp);

  constexpr double kFever = 2;
  if (master::GetContentType(stage) == proto::ContentsType::Abyss && AbyssFeverLeft(request) > 0)
    for (double* rate : {&rates.items, &rates.dodo, &rates.exp, &rates.animas}) *rate *= kFever;
  rates.campaign = CampaignOf(request, stage);
  return rates;
}

RewardRates SweepRatesOf(Request& request, const pmaster::Stage& floor) {
  auto rates = RewardRatesOf(request, floor);
  const auto castle = CastleOf(request, request.Data());
  for (const auto& facility : castle.facilities()) {
    if (facility.master_id() != proto::GuildFacilityType::Wall) continue;
    if (const auto level = master::MasterCache::GetGuildFacilityLv(facility.master_id(), facility.level()))
      Add(rates, level->ancient_tower_sweep_boost());
  }
  return rates;
}

uint32_t Multiplied(uint64_t quantity, double rate) {
  constexpr double kImprecision = 0.001;  // the tables' rates are single floats
  return static_cast<uint32_t>(std::min<double>(static_cast<double>(quantity) * rate + kImprecision, UINT32_MAX));
}

uint32_t MultipliedItems(Request& request, uint64_t quantity, double rate) {
  const uint32_t whole = Multiplied(quantity, rate);
  const double rest = static_cast<double>(quantity) * rate - whole;
  return whole + (rest > 0 && Chance(request.Random(), rest));
}

uint32_t GrantStageRewards(Request& request, const RewardRates& rates, uint32_t rewardGroupId,
                           google::protobuf::RepeatedPtrField<proto::RewardInfo>* received) {
  uint32_t withoutRoom = 0;
  for (auto reward : DrawRewards(request, rewardGroupId)) {
    reward.set_quantity(QuantityOf(request, reward, rates));
    withoutRoom += !GrantOrSendPresent(request, reward);
    *received->Add() = reward;
  }
  return withoutRoom;
}

}  // namespace world
