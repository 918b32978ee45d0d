#include "world/belongings.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "engine/text/names.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "master/look_up.h"
#include "master/queries/boosts.h"
#include "master/queries/missions.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/reward.pb.h"
#include "pmaster/rune.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_item.pb.h"
#include "world/conditions.h"
#include "world/draw_by_weight.h"
#include "world/equipment_options.h"
#include "world/people.h"

namespace world {
namespace {

using app::Currency;
using Kind = proto::RewardItemCategory;

// Rewards that are numbers of the player's record.
constexpr struct Count {
  Kind::Enum kind;
  uint32_t (puser::Player::*held)() const;
  void (puser::Player::*setHeld)(uint32_t);
} kCounts[] = {
    {Kind::BlueSkillPoint, &puser::Player::blue_skill_point, &puser::Player::set_blue_skill_point},
    {Kind::RedSkillPoint, &puser::Player::red_skill_point, &puser::Player::set_red_skill_point},
    {Kind::Bag, &puser::Player::inventory_slots, &puser::Player::set_inventory_slots},
};

uint32_t Narrow(uint64_t quantity) {
  Require(quantity <= UINT32_MAX, "the quantity is too large");
  return static_cast<uint32_t>(quantity);
}

// Amounts stop at the highest number of a record. A refusal would block everything that gives a reward.
uint32_t Capped(uint64_t held) { return static_cast<uint32_t>(std::min<uint64_t>(held, UINT32_MAX)); }

void CountOrbs(proto::Currency& orbs) { orbs.set_total_orb(Capped(uint64_t{orbs.red_orb()} + app::BlueOrbsOf(orbs))); }

void PayOrbs(proto::Currency& orbs, uint64_t amount, bool acceptsRed) {
  const auto remainderOf = [&amount](uint32_t held) {
    const uint64_t spent = std::min<uint64_t>(held, amount);
    amount -= spent;
    return static_cast<uint32_t>(held - spent);
  };
  if (acceptsRed) orbs.set_red_orb(remainderOf(orbs.red_orb()));
  orbs.set_free_blue_orb(remainderOf(orbs.free_blue_orb()));
  orbs.set_paid_blue_orb(remainderOf(orbs.paid_blue_orb()));
  Require(amount == 0, "not enough orbs");
  CountOrbs(orbs);
}

void GrantOrbs(proto::Currency& orbs, uint64_t red, uint64_t blue) {
  orbs.set_red_orb(Capped(orbs.red_orb() + red));
  orbs.set_free_blue_orb(Capped(orbs.free_blue_orb() + blue));
  CountOrbs(orbs);
}

bool IsInDeck(const proto::StoredData& data, uint64_t equipmentId) {
  const auto& access = *puser::JobDeck::GetReflection();
  for (const auto& [id, deck] : data.job_deck().list()) {
    std::vector<const google::protobuf::FieldDescriptor*> fields;
    access.ListFields(deck, &fields);
    for (const auto* field : fields) {
      const bool isSlot = field->name().starts_with("line") && field->cpp_type() == field->CPPTYPE_UINT64;
      if (isSlot && access.GetUInt64(deck, field) == equipmentId) return true;
    }
  }
  return false;
}

void GrantItem(Request& request, const proto::RewardInfo& reward) {
  Existing(master::Find<pmaster::Item>(reward.target_id()));
  auto& item = (*request.Data().mutable_item()->mutable_list())[reward.target_id()];
  item.set_item_id(reward.target_id());
  item.set_quantity(Capped(uint64_t{item.quantity()} + reward.quantity()));
  item.set_acquired_at(request.Date());
}

void GrantEquipment(Request& request, const proto::RewardInfo& reward) {
  const auto& row = Existing(master::Find<pmaster::Equipment>(reward.target_id()));
  const uint32_t skillLevel = row.equipment_category() == proto::EquipmentGroupCategory::Weapon ? 1 : 0;
  puser::Equipment piece;
  piece.set_equipment_id(row.id());
  piece.set_rarity(std::max(reward.equipment_rarity(), 1u));
  piece.set_level(std::max(reward.equipment_level(), 1u));
  piece.set_enhancement(reward.enhancement());
  piece.set_limit_break(reward.limit_break());
  piece.set_exp(items::CumulativeRequiredExp(piece));
  piece.set_is_protected(reward.is_protected());
  piece.set_param_option1(reward.equipment_param_option1());
  piece.set_param_option2(reward.equipment_param_option2());
  piece.set_param_option3(reward.equipment_param_option3());
  piece.set_weapon_skill_level1(skillLevel);
  piece.set_weapon_skill_level2(skillLevel);
  piece.set_weapon_skill_level3(skillLevel);
  piece.set_acquired_at(request.Date());
  for (uint32_t i = 0; i < reward.quantity(); ++i) {
    piece.set_id(request.NewId());
    if (reward.equipment_param_option1() == 0) DrawOptions(request, piece);
    (*request.Data().mutable_equipment()->mutable_list())[piece.id()] = piece;
  }
}

void GrantRunes(Request& request, const proto::RewardInfo& reward) {
  puser::Rune rune;
  rune.set_rune_id(Existing(master::Find<pmaster::Rune>(reward.target_id())).id());
  rune.set_level(1);
  rune.set_is_protected(reward.is_protected());
  rune.set_acquired_at(request.Date());
  for (uint32_t i = 0; i < reward.quantity(); ++i) {
    rune.set_id(request.NewId());
    (*request.Data().mutable_rune()->mutable_list())[rune.id()] = rune;
  }
}

void GrantJobExp(Request& request, uint32_t exp) {
  auto& job = Owned(*request.Data().mutable_job(), request.Player().job_id());
  const auto& row = Existing(master::Find<pmaster::Job>(job.job_id()));
  const uint32_t levelBefore = job.level();
  job.set_exp(job.exp() + exp);
  uint64_t needed = 0;
  for (const auto* level : master::AllWith<&pmaster::JobLvGroup::id>(row.job_lv_group_id())) {
    if (needed > job.exp() || level->lv() > row.max_lv()) break;
    job.set_level(std::max(job.level(), level->lv()));
    needed += level->required_exp();
  }
  CountCondition(request, proto::ConditionTypeID::JobLevelUp, job.level() - levelBefore);
}

void ExtendBoost(const Request& request, proto::Boost& boost, int64_t seconds) {
  const auto end = app::AppDateTime::TryParseDateTime(boost.expired_at()).value_or(request.Now());
  const auto secondsLeft = static_cast<int64_t>(std::max((end - request.Now()).TotalSeconds(), 0.0));
  boost.set_expired_at(request.Date(secondsLeft + seconds));
}

// Returns all rows without a weight, and draws one of those with a weight.
template <class Row>
master::List<Row> DrawRows(master::Rows<Row> rows, engine::Random& random) {
  const auto drawn = DrawByWeight(random, rows, &Row::weight);
  master::List<Row> rewards;
  for (auto row = rows.begin(); row != rows.end(); ++row)
    if ((*row)->weight() == 0 || row == drawn) rewards.push_back(*row);
  return rewards;
}

// A player earns a VIP point with each blue orb that they pay, also in place of a red one.
void EarnVipPoints(Request& request, uint64_t points) {
  if (points == 0) return;
  auto& vip = *request.Data().mutable_vip();
  vip.set_point(Capped(vip.point() + points));
  UpdateVipRank(request);
}

}  // namespace

void UpdateVipRank(Request& request) {
  auto& vip = *request.Data().mutable_vip();
  while (true) {
    const auto next = master::VipMaster::FindByRank(vip.rank() + 1);
    if (!next || next->point() > vip.point()) return;
    vip.set_rank(next->rank());
  }
}

void UpdateJobExp(Request& request) {
  for (auto& [id, job] : *request.Data().mutable_job()->mutable_list()) {
    const auto row = master::Find<pmaster::Job>(id);
    if (!row) continue;
    uint64_t needed = 0;
    for (const auto* level : master::AllWith<&pmaster::JobLvGroup::id>(row->job_lv_group_id()))
      needed += level->lv() < job.level() ? level->required_exp() : 0;
    job.set_exp(std::max(job.exp(), needed));
  }
}

void Pay(Request& request, Currency currency, uint64_t amount, uint32_t itemId) {
  if (amount == 0) return;
  if (currency == Currency::Item) return TakeItem(request, itemId, amount);
  if (currency == Currency::RedOrb || currency == Currency::BlueOrb) {
    auto& orbs = *request.Data().mutable_currency();
    const uint64_t blueBefore = app::BlueOrbsOf(orbs);
    PayOrbs(orbs, amount, currency == Currency::RedOrb);
    return EarnVipPoints(request, blueBefore - app::BlueOrbsOf(orbs));
  }
  const auto* const row = app::FindCurrency(currency);
  Require(row && row->held, "the world doesn't take this currency");
  const uint64_t held = std::invoke(row->held, request.Player());
  Require(held >= amount, "not enough " + engine::EnumName(currency));
  std::invoke(row->setHeld, request.Player(), held - amount);
}

uint64_t HeldQuantity(Request& request, Currency currency, uint32_t itemId) {
  const proto::StoredData& data = request.Data();
  if (currency == Currency::RedOrb) return data.currency().total_orb();
  if (currency == Currency::BlueOrb) return app::BlueOrbsOf(data.currency());
  if (currency == Currency::Item) {
    const auto item = data.item().list().find(itemId);
    return item == data.item().list().end() ? 0 : item->second.quantity();
  }
  const auto* const row = app::FindCurrency(currency);
  return row && row->held ? std::invoke(row->held, data.player()) : 0;
}

void TakeItem(Request& request, uint32_t itemId, uint64_t quantity) {
  if (quantity == 0) return;
  auto& items = *request.Data().mutable_item();
  auto& item = Owned(items, itemId);
  Require(item.quantity() >= quantity, "not enough of item " + std::to_string(itemId));
  item.set_quantity(static_cast<uint32_t>(item.quantity() - quantity));
  if (item.quantity() == 0) items.mutable_list()->erase(itemId);
}

puser::Equipment TakeEquipment(Request& request, uint64_t id) {
  auto& data = request.Data();
  const puser::Equipment piece = Owned(*data.mutable_equipment(), id);
  Require(!piece.is_protected() && !IsInDeck(data, id), "the equipment is locked or in a deck");
  for (const uint64_t rune :
       {piece.rune1(), piece.rune2(), piece.rune3(), piece.rune4(), piece.rune5(), piece.rune6(), piece.rune_ex()})
    if (rune != 0) Owned(*data.mutable_rune(), rune).set_is_equipped(0);
  data.mutable_equipment()->mutable_list()->erase(id);
  data.mutable_equipment_liberation()->mutable_list()->erase(id);
  return piece;
}

puser::Rune TakeRune(Request& request, uint64_t id) {
  auto& runes = *request.Data().mutable_rune();
  const puser::Rune rune = Owned(runes, id);
  Require(!rune.is_protected() && !rune.is_equipped(), "the rune is locked or attached");
  runes.mutable_list()->erase(id);
  return rune;
}

proto::RewardInfo Grant(Request& request, const proto::RewardInfo& reward) {
  const auto kind = static_cast<Kind::Enum>(reward.target_type());
  puser::Player& player = request.Player();
  const auto* const currency = app::FindCurrency(kind);
  const auto* const count = std::ranges::find(kCounts, kind, &Count::kind);
  if (currency && currency->held)
    std::invoke(currency->setHeld, player, std::invoke(currency->held, player) + reward.quantity());
  else if (count != std::end(kCounts))
    std::invoke(count->setHeld, player, Capped(uint64_t{std::invoke(count->held, player)} + reward.quantity()));
  else if (kind == Kind::Item)
    GrantItem(request, reward);
  else if (kind == Kind::Equipment)
    GrantEquipment(request, reward);
  else if (kind == Kind::Rune)
    GrantRunes(request, reward);
  else if (kind == Kind::RedOrb)
    GrantOrbs(*request.Data().mutable_currency(), reward.quantity(), 0);
  else if (kind == Kind::FreeBlueOrb)
    GrantOrbs(*request.Data().mutable_currency(), 0, reward.quantity());
  else if (kind == Kind::JobExp)
    GrantJobExp(request, reward.quantity());
  else
    throw engine::InvalidOperation("Grant doesn't know rewards of kind " + Kind::Enum_Name(kind) + " yet.");
  return reward;
}

proto::RewardInfo Grant(Request& request, Kind::Enum kind, uint64_t quantity, uint32_t id) {
  proto::RewardInfo reward;
  reward.set_target_type(kind);
  reward.set_target_id(id);
  reward.set_quantity(Narrow(quantity));
  return Grant(request, reward);
}

std::vector<proto::RewardInfo> DrawRewards(Request& request, uint32_t rewardGroupId) {
  std::vector<proto::RewardInfo> rewards;
  for (const auto* group : DrawRows(master::AllWith<&pmaster::RewardGroup::id>(rewardGroupId), request.Random())) {
    for (const auto* row : DrawRows(master::AllWith<&pmaster::Reward::id>(group->reward_id()), request.Random())) {
      auto& reward = rewards.emplace_back();
      reward.set_target_type(row->target_type());
      reward.set_target_id(row->target_id());
      reward.set_quantity(row->quantity());
      reward.set_is_protected(group->is_protected());
      if (row->target_type() != Kind::Equipment) continue;
      reward.set_equipment_rarity(std::max(group->equipment_rarity(), 1u));
      reward.set_equipment_level(1);
      reward.set_enhancement(group->enhancement());
    }
  }
  return rewards;
}

void GrantGroup(Request& request, uint32_t rewardGroupId,
                google::protobuf::RepeatedPtrField<proto::RewardInfo>* received) {
  for (const auto& reward : DrawRewards(request, rewardGroupId)) {
    Grant(request, reward);
    if (received) *received->Add() = reward;
  }
}

void StartBoost(Request& request, uint32_t boostId, uint32_t times) {
  const auto& row = Existing(master::Find<pmaster::Boost>(boostId));
  const uint64_t guildId = request.Data().guild_info().guild_id();
  std::vector<uint64_t> players = {request.PlayerId()};
  if (master::IsGuildMember(&row) && guildId != 0) players = MemberIds(request, guildId);
  for (const uint64_t id : players) {
    auto& held = *request.RecordsOf(id).Get<proto::StoredData>().mutable_boost()->mutable_list();
    held[boostId].set_boost_id(boostId);
    ExtendBoost(request, held[boostId], int64_t{60} * row.effect_time() * times);
  }
}

uint32_t Boosted(Request& request, proto::BoostSourceMain::Enum source, uint32_t value) {
  proto::StoredData held;  // copies only the boosts, since this runs for each reward
  *held.mutable_boost() = request.Data().boost();
  return master::BoostMaster::GetBoostValue(ToStoredContext(held), source, value);
}

}  // namespace world
