// Draws, and the ceiling exchange.

#include "features/economy/gacha/rules/gacha_emission_rates.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/job.pb.h"
#include "proto/enum_system.pb.h"
#include "world/advertisements.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/draw_by_weight.h"
#include "world/first_play.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr uint64_t kMileagePerDraw = 5;

using economy::GachaDrawMode;
using economy::GachaHelper;
using economy::GachaModel;

puser::GachaHistory& HistoryOfGacha(Request& request) {
  auto& history = (*request.Data().mutable_gacha_history()->mutable_list())[request.Number("id")];
  history.set_gacha_id(request.Number("id"));
  return history;
}

GachaModel RequestedGacha(Request& request) {
  GachaModel gacha(Existing(master::FirstWith<&pmaster::Gacha::id>(request.Number("id"))), HistoryOfGacha(request));
  if (gacha.IsExpired(request.Now())) Refuse(net::ApiErrorCode::ExpiredTimeError);
  return gacha;
}

// Returns the number of draws.
uint32_t PayForSingles(Request& request, const GachaModel& gacha, GachaDrawMode mode) {
  const pmaster::Gacha& row = gacha.Master();
  auto& history = HistoryOfGacha(request);
  if (mode == GachaDrawMode::Ticket) {
    const uint32_t count = request.Number("count");
    Require(1 <= count && count <= GachaHelper::MaxTicketQuantity, "'count' is out of range");
    TakeItem(request, row.ticket_item_id(), count);
    return count;
  }
  if (mode == GachaDrawMode::Ad) {
    CountAdvertisementView(request, row.advertising_id());
  } else if (mode == GachaDrawMode::PaidSingle) {
    Require(gacha.CanDrawSinglePaid(request.Now()), "the paid draw of the day is used");
    Pay(request, app::Currency::BlueOrb, row.single_paid_price());
    history.set_single_paid_date(request.Date());
  } else if (mode == GachaDrawMode::DailyFreeSingle) {
    Require(gacha.CanDrawSingleFree(request.Now()), "the free draw of the day is used");
    history.set_free_daily_single_date(request.Date());
  } else {
    const bool isFree = gacha.GetSingleFreeRemainingCount() > 0;
    Require(mode == GachaDrawMode::Single && (isFree || row.single_price() != 0), "the gacha has no such draw");
    Pay(request, GachaHelper::ToCurrency(gacha.PaymentType()), isFree ? 0 : row.single_price());
    history.set_single_count(history.single_count() + 1);
  }
  return 1;
}

uint32_t PayForLump(Request& request, const GachaModel& gacha, GachaDrawMode mode) {
  const auto offer = gacha.LumpOffer(request.Now());
  Require(gacha.CanDrawLump(request.Now()) && offer.mode == mode, "this lump draw isn't on offer");
  Pay(request, GachaHelper::ToCurrency(gacha.PaymentType()), offer.price);

  auto& history = HistoryOfGacha(request);
  if (mode == GachaDrawMode::DailyFreeLump)
    history.set_free_daily_lump_date(request.Date());
  else
    history.set_lump_count(history.lump_count() + 1);
  history.set_step(history.step() + 1);
  history.set_lump_limit_count(gacha.Master().lump_limit_count() - gacha.GetLumpLimitedRemainingCount(request.Now()) +
                               1);
  history.set_lump_date(request.Date());
  return gacha.CurrentOption().lump_num();
}

template <class Entry, class WeightOf>
const Entry& DrawByWeight(Request& request, const std::vector<Entry>& entries, WeightOf weightOf) {
  const auto drawn = world::DrawByWeight(request.Random(), entries, weightOf);
  Require(drawn != entries.end(), "the gacha's pool is empty");
  return *drawn;
}

// Draws a piece by the same rates that the client shows.
const pmaster::GachaPool& DrawFromPool(Request& request, const economy::GachaGroupRates& groups) {
  const auto& group = DrawByWeight(request, groups, [](const auto& each) { return each.weight; });
  return *DrawByWeight(request, group.pools, [](const auto& each) { return each.pool->weight(); }).pool;
}

uint32_t RoleOf(uint32_t jobId) {
  const auto job = master::Find<pmaster::Job>(jobId);
  return job ? job->role_id() : 0;
}

// A beginner's sure companion has the role of the player's job, if there is one; the gacha's notice says so.
void KeepOwnRole(Request& request, economy::GachaGroupRates& groups) {
  const uint32_t own = RoleOf(request.Player().job_id());
  const auto isOther = [own](const auto& entry) { return RoleOf(entry.equipment->job_id()) != own; };
  for (auto& group : groups)
    if (!std::ranges::all_of(group.pools, isOther)) std::erase_if(group.pools, isOther);
}

proto::RewardInfo RewardOfPool(const pmaster::GachaPool& pool) {
  proto::RewardInfo reward;
  reward.set_target_type(proto::RewardItemCategory::Equipment);
  reward.set_target_id(pool.equipment_id());
  reward.set_quantity(1);
  reward.set_equipment_rarity(pool.rarity());
  reward.set_equipment_level(std::max(pool.equipment_lv(), 1u));
  reward.set_enhancement(pool.equipment_enhancement());
  reward.set_limit_break(pool.equipment_limit_break());
  return reward;
}

bool IsSoldWhenDrawn(const puser::Setting& setting, const pmaster::GachaPool& pool) {
  const uint32_t weapons[] = {0, setting.gacha_auto_sell_weapon_rarity1(), setting.gacha_auto_sell_weapon_rarity2(),
                              setting.gacha_auto_sell_weapon_rarity3()};
  const uint32_t armor[] = {0, setting.gacha_auto_sell_armor_rarity1(), setting.gacha_auto_sell_armor_rarity2(),
                            setting.gacha_auto_sell_armor_rarity3()};
  if (pool.rarity() >= std::size(weapons)) return false;
  const uint32_t category = master::Find<pmaster::Equipment>(pool.equipment_id())->equipment_category();
  if (category == proto::EquipmentGroupCategory::Weapon) return weapons[pool.rarity()] != 0;
  return category == proto::EquipmentGroupCategory::Armor && armor[pool.rarity()] != 0;
}

void SendGachaBonus(Request& request, uint32_t rewardGroupId, proto::GachaResult& reply) {
  if (rewardGroupId == 0) return;
  for (const auto& reward : DrawRewards(request, rewardGroupId)) {
    SendPresent(request, reward, "A bonus for your summoning");
    *reply.add_bonus() = reward;
  }
}

void HandOutDrawn(Request& request, const GachaModel& gacha, const pmaster::GachaPool& pool,
                  proto::GachaResult& reply) {
  const auto isSameKind = [&](const auto& owned) { return owned.second.equipment_id() == pool.equipment_id(); };
  if (std::ranges::none_of(request.Data().equipment().list(), isSameKind))
    (*reply.mutable_new_equipment())[pool.equipment_id()] = true;

  const proto::RewardInfo reward = RewardOfPool(pool);
  const bool isSold = IsSoldWhenDrawn(request.Data().setting(), pool);
  if (isSold) {
    const auto& piece = Existing(master::Find<pmaster::Equipment>(pool.equipment_id()));
    const auto& price = Existing(master::EquipmentSellingMaster::Find(piece.equipment_category(), pool.rarity()));
    Grant(request, proto::RewardItemCategory::Dodo, price.sell_price());
    if (const auto recycled = master::EquipmentRecycleMaster::Find(piece.equipment_recycle_id(), pool.rarity()))
      GrantOrSendGroup(request, recycled->reward_group_id());
  }
  *(isSold || GrantOrSendPresent(request, reward) ? reply.add_inventory() : reply.add_present()) = reward;

  for (const auto* pickup : gacha.Pickups()) {
    if (pickup->equipment_id() == pool.equipment_id()) SendGachaBonus(request, pickup->reward_group_id(), reply);
  }
}

proto::GachaResult PurchaseDraw(Request& request) {
  const GachaModel gacha = RequestedGacha(request);
  const auto mode = request.Member<GachaDrawMode>("mode");
  const bool isLump = mode == GachaDrawMode::Lump || mode == GachaDrawMode::DailyFreeLump;
  const uint32_t count = isLump ? PayForLump(request, gacha, mode) : PayForSingles(request, gacha, mode);

  proto::GachaResult reply;
  reply.set_gacha_id(gacha.Id());
  const economy::GachaStepEmissionRate rates(gacha.CurrentOption());
  const auto normal = rates.Normal();
  auto fixed = rates.Fixed();
  const bool isFirstPlay = gacha.Id() == economy::GachaRepository::TutorialGachaId;
  if (isFirstPlay) KeepOwnRole(request, fixed);
  for (uint32_t draw = 1; draw <= count; ++draw) {
    const bool isGuaranteed = isLump && draw == count && !fixed.empty();
    HandOutDrawn(request, gacha, DrawFromPool(request, isGuaranteed ? fixed : normal), reply);
    if (!isLump) SendGachaBonus(request, gacha.Master().single_bonus_reward(), reply);
  }
  if (isLump) SendGachaBonus(request, gacha.CurrentOption().lump_bonus_reward(), reply);

  auto& history = HistoryOfGacha(request);
  history.set_exchange_point(history.exchange_point() + count * gacha.PointsPerDraw());
  history.set_last_gacha_date(request.Date());
  Grant(request, proto::RewardItemCategory::Mileage, kMileagePerDraw * count);
  CountCondition(request, proto::ConditionTypeID::GachaCount, count);
  if (isFirstPlay) PassFirstPlayStep(request, proto::Tutorial::Gacha);
  return reply;
}

void ExchangeCeilingPoints(Request& request) {
  const GachaModel gacha = RequestedGacha(request);
  const auto candidates = gacha.ExchangeCandidates();
  const auto chosen = std::ranges::find_if(candidates, [&](const auto* pool) {
    return pool->id() == request.Number("pool_id") && pool->group_id() == request.Number("pool_group_id") &&
           pool->seq() == request.Number("pool_seq");
  });
  Require(gacha.HasExchange() && chosen != candidates.end(), "this entry isn't on offer");
  Require((*chosen)->exchange_point() <= gacha.GetOwnedPoint(), "not enough ceiling points");
  HistoryOfGacha(request).set_exchange_point(gacha.GetOwnedPoint() - (*chosen)->exchange_point());
  GrantOrSendPresent(request, RewardOfPool(**chosen));
}

const Routes gachaRoutes = {{"/gacha/purchase", PurchaseDraw}, {"/gacha/exchange", ExchangeCeilingPoints}};

}  // namespace
}  // namespace world
