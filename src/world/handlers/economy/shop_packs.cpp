#include "world/handlers/economy/shop_packs.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/text/format.h"
#include "features/economy/shop/rules/boost_pack.h"
#include "features/economy/shop/rules/daily_pack.h"
#include "features/economy/shop/rules/limited_pack.h"
#include "features/economy/shop/rules/pack_term.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/shop.pb.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/handlers/economy/presents.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

using app::AppDateTime;
using PackType = proto::ShopItemType;

constexpr uint32_t kDefaultDays = 30;
constexpr const char* kEndless = "F665BA70";  // in 2100

puser::ShopItem& RunningPack(Request& request) {
  auto& pack = Owned(*request.Data().mutable_shop_item(), request.Number("shop_item_id"));
  Require(request.Now() < AppDateTime::ParseDateTime(pack.expired_at()), "the pack has ended");
  return pack;
}

const pmaster::SpecialItemConfig& StepOf(uint32_t shopItemId, uint32_t number) {
  const auto steps = master::SpecialItemConfigMaster::FindAllByShopItemId(shopItemId);
  const auto found = std::ranges::find(steps, number, &pmaster::SpecialItemConfig::seq_id);
  Require(found != steps.end(), "the pack has no such step");
  return **found;
}

void GrantTimes(Request& request, uint32_t rewardGroupId, uint32_t times, proto::ShopSpecialItemReceiveList& reply) {
  for (uint32_t i = 0; i < times; ++i) GrantGroup(request, rewardGroupId, reply.mutable_inventory_receive_list());
}

proto::ShopSpecialItemReceiveList ReceiveDaily(Request& request) {
  auto& pack = RunningPack(request);
  const auto lastCollection = AppDateTime::ParseDateTime(pack.purchased_at());
  Require(lastCollection.Date() != request.Now().Date(), "today's reward has been collected");
  const auto& terms = StepOf(pack.shop_item_id(), 1);

  proto::ShopSpecialItemReceiveList reply;
  GrantTimes(request, terms.reward_group_id(), 1, reply);
  GrantTimes(request, terms.param1(), economy::PaidMissCount(lastCollection, request.Now()), reply);
  pack.set_purchase_count(pack.purchase_count() + 1);
  if (pack.purchase_count() >= terms.param3()) {
    pack.set_purchase_count(0);
    for (const auto& reward : DrawRewards(request, terms.param2())) {
      SendPresent(request, reward, "From your daily pack");
      *reply.add_daily_bonus_receive_list() = reward;
    }
  }
  pack.set_purchased_at(request.Date());
  return reply;
}

std::string ProgressKey(const pmaster::SpecialItemConfig& step) {
  return engine::Format("{0}.{1}", step.shop_item_id(), step.seq_id());
}

// Notes the counters at the purchase, from which the steps of a collection pack count.
void NoteCollections(Request& request, const pmaster::ShopItem& product) {
  if (product.type() != PackType::SpecialUrCollection) return;
  for (const auto* step : master::FindSpecialItemConfigList(product)) {
    const auto& mission = Existing(master::Find<pmaster::ShopMission>(step->param1()));
    auto& start = (*request.Data().mutable_special_item_progress()->mutable_list())[ProgressKey(*step)];
    start.set_shop_item_id(product.id());
    start.set_seq_id(step->seq_id());
    start.set_start_progress(CounterOf(request, mission.condition_category_id()).progress());
  }
}

bool HasUncollectedStep(const puser::ShopItem& pack) {
  const auto steps = master::SpecialItemConfigMaster::FindAllByShopItemId(pack.shop_item_id());
  return std::ranges::any_of(
      steps, [&](const auto* step) { return (pack.special_item_seq() >> (step->seq_id() - 1) & 1) == 0; });
}

proto::ShopSpecialItemReceiveList ReceiveStep(Request& request) {
  auto& pack = RunningPack(request);
  const uint32_t number = request.Number("special_seq_id");
  Require(1 <= number && number <= 32, "'special_seq_id' is out of range");
  const auto& step = StepOf(pack.shop_item_id(), number);
  const uint32_t bit = 1u << (number - 1);
  Require((pack.special_item_seq() & bit) == 0, "the step has been collected");
  Require(economy::IsStepReached(ToStoredContext(request.Data()), step), "the step isn't reached");

  pack.set_special_item_seq(pack.special_item_seq() | bit);
  if (!HasUncollectedStep(pack)) pack.set_expired_at(request.Date());
  proto::ShopSpecialItemReceiveList reply;
  GrantTimes(request, step.reward_group_id(), 1, reply);
  return reply;
}

const Routes packRoutes = {{"/shop/special/receive/daily", ReceiveDaily}, {"/shop/special/receive", ReceiveStep}};

engine::DateTime EndOf(Request& request, const puser::ShopItem& pack) {
  return AppDateTime::TryParseDateTime(pack.expired_at()).value_or(request.Now());
}

std::string ExtendedEnd(Request& request, const pmaster::ShopItem& product, const puser::ShopItem& pack) {
  const bool isRunning = request.Now() < EndOf(request, pack);
  if (!economy::EndsWithItsDays(product.type())) {
    Require(!isRunning, "the pack still has steps to collect");
    return kEndless;
  }
  Require(!isRunning || economy::RemainingPackDays(pack) < economy::kMostPackDays, "the pack runs long enough");
  const uint32_t days = product.type() == PackType::SpecialDailyPack ? StepOf(product.id(), 1).param4() : kDefaultDays;
  return AppDateTime::GetUtcHexText(std::max(request.Now(), EndOf(request, pack)).AddDays(days));
}

// Starts the pack's boosts, which end with it.
void StartBoosts(Request& request, const pmaster::ShopItem& product, const std::string& end) {
  for (const auto* each : economy::BoostsOf(product)) {
    auto& boost = (*request.Data().mutable_boost()->mutable_list())[each->id()];
    boost.set_boost_id(each->id());
    boost.set_expired_at(end);
  }
}

}  // namespace

bool StartPack(Request& request, const pmaster::ShopItem& product, puser::ShopItem& bought) {
  if (!economy::IsTimedPack(product.type())) return false;
  const bool wasRunning = request.Now() < EndOf(request, bought);
  bought.set_expired_at(ExtendedEnd(request, product, bought));
  StartBoosts(request, product, bought.expired_at());
  if (wasRunning) return true;
  bought.set_purchase_count(product.type() == PackType::SpecialLoginDays ? 1 : 0);
  bought.set_special_item_seq(0);
  NoteCollections(request, product);
  // A daily pack keeps the date of its last collection there. It starts with yesterday's, so that today's can be had.
  constexpr int64_t kDay = 86400;
  bought.set_purchased_at(request.Date(product.type() == PackType::SpecialDailyPack ? -kDay : 0));
  return true;
}

void UpdatePacks(Request& request) {
  for (auto& [id, pack] : *request.Data().mutable_shop_item()->mutable_list()) {
    const auto product = master::Find<pmaster::ShopItem>(id);
    if (!product || !economy::IsTimedPack(product->type()) || economy::EndsWithItsDays(product->type())) continue;
    // Older saves have packs that ended after 30 days with steps left: they run again.
    if (HasUncollectedStep(pack)) pack.set_expired_at(kEndless);
    if (product->type() != PackType::SpecialLoginDays) continue;
    // `purchased_at` is the last login day that was counted.
    if (AppDateTime::ParseDateTime(pack.purchased_at()).Date() == request.Now().Date()) continue;
    pack.set_purchase_count(pack.purchase_count() + 1);
    pack.set_purchased_at(request.Date());
  }
}

}  // namespace world
