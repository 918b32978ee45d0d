#include "world/handlers/economy/guild_shop.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/economy/shop/rules/shop_item_lock.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "master/queries/shops.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/gvg.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/facilities.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

using net::ApiErrorCode;
using ItemType = proto::ShopItemType;

proto::GuildShopItemList BuffInfo(Request& request) {
  proto::GuildShopItemList own;
  const uint64_t guildId = request.Data().guild_info().guild_id();
  if (guildId == 0) return own;
  for (const auto& record : request.Shared<proto::GuildShopItemList>().list())
    if (record.guild_id() == guildId) *own.add_list() = record;
  return own;
}

uint32_t FacilityLevel(Request& request, uint32_t type) {
  const auto facilities = FacilitiesOf(request, GuildOfPlayer(request).id());
  const auto facility = std::ranges::find(facilities, type, &pmisc::GuildFacility::master_id);
  return facility == facilities.end() ? 0 : (*facility)->level();
}

uint32_t MarketLevel(Request& request) { return FacilityLevel(request, proto::GuildFacilityType::Market); }

// Buffs that members have bought rise to the guild's new level.
void RaiseRunningBuffs(Request& request, const pmisc::GuildShopItem& record) {
  for (const uint64_t id : MemberIds(request, record.guild_id())) {
    if (!request.DataOf(id).shop_item().list().contains(record.shop_item_id())) continue;
    auto& bought = *request.RecordsOf(id).Get<proto::StoredData>().mutable_shop_item()->mutable_list();
    bought[record.shop_item_id()].set_special_item_seq(record.purchase_count());
  }
}

void BuffUp(Request& request) {
  GuildOfPlayer(request, guild::GuildRight::RaiseBuffs);
  auto& record = GuildRecord(request, Existing(master::Find<pmaster::ShopItem>(request.Number("shop_item_id"))));
  if (record.purchase_count() != request.Number("buff_lv")) RefuseInReply(ApiErrorCode::ShopGuildBufAlreadyLvError);
  const auto levels = master::SpecialItemConfigMaster::FindAllByShopItemId(record.shop_item_id());
  const auto level = std::ranges::find(levels, record.purchase_count(), &pmaster::SpecialItemConfig::seq_id);
  if (level == levels.end() || record.purchase_count() >= std::min<size_t>(levels.size(), MarketLevel(request)))
    RefuseInReply(ApiErrorCode::ShopGuildBuffMaxError);

  auto& guild = GuildOfPlayer(request);
  if (guild.star() < (*level)->price()) RefuseInReply(ApiErrorCode::ShopGuildPaymentError);
  guild.set_star(guild.star() - (*level)->price());
  record.set_purchase_count(record.purchase_count() + 1);
  RaiseRunningBuffs(request, record);
}

bool IsRunning(Request& request, uint32_t shopItemId) {
  const auto& bought = request.Data().shop_item().list();
  const auto record = bought.find(shopItemId);
  if (record == bought.end()) return false;
  const auto end = app::AppDateTime::TryParseDateTime(record->second.expired_at());
  return end && request.Now() < *end;
}

void StartBuff(Request& request, const pmaster::ShopItem& buff) {
  const auto& payment =
      Existing(master::First(master::ShopPaymentMaster::FindAllById(buff.id()), [](auto&) { return true; }));
  Pay(request, static_cast<app::Currency>(payment.type()), payment.price());
  auto& record = (*request.Data().mutable_shop_item()->mutable_list())[buff.id()];
  record.set_shop_item_id(buff.id());
  record.set_purchase_count(record.purchase_count() + 1);
  record.set_purchased_at(request.Date());
  record.set_special_item_seq(GuildRecord(request, buff).purchase_count());  // its level
  const auto end = app::AppDateTime::TryParseDateTime(record.expired_at()).value_or(request.Now());
  record.set_expired_at(app::AppDateTime::GetUtcHexText(std::max(end, request.Now()).AddDays(1)));
}

uint32_t RankOfField(uint32_t battleFieldId) {
  const auto field = master::Find<pmaster::GvgBattleField>(battleFieldId);
  const auto contents =
      field ? master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id()) : nullptr;
  return contents ? contents->rarity() : 0;
}

const Routes guildShopRoutes = {{"/shop/buff/info", BuffInfo}, {"/shop/buff/up", BuffUp}};

}  // namespace

bool IsReleased(Request& request, const pmaster::ShopItem& product) {
  using enum economy::ShopReleaseCondition::Enum;
  const uint32_t type = product.release_condition_type(), needed = product.release_condition_value();
  if (HighestJobLevel(request.Data()) < product.open_job_lv()) return false;
  if (type == None || type > AcquiredFortressRank) return true;
  const uint64_t guildId = request.Data().guild_info().guild_id();
  if (guildId == 0) return false;
  if (type == GuildLevel) return FindGuild(request, guildId)->lv() >= needed;
  if (type == AcquiredFortressRank) return RankOfField(FieldHeldBy(request, guildId)) >= needed;
  return FacilityLevel(request, type) >= needed;
}

void RequireCustomer(Request& request, const pmaster::ShopItem& product) {
  const auto shop = master::Find<pmaster::Shop>(product.shop_id());
  if (!shop || shop->type() != proto::ShopType::GuildShop) return;
  GuildOfPlayer(request);
  if (shop->sub_category() == proto::ShopSubCategory::Master)
    GuildOfPlayer(request, guild::GuildRight::BuyLeadersGoods);
}

pmisc::GuildShopItem& GuildRecord(Request& request, const pmaster::ShopItem& product) {
  auto& records = *request.Shared<proto::GuildShopItemList>().mutable_list();
  const uint64_t guildId = GuildOfPlayer(request).id();
  const auto known = std::ranges::find_if(records, [&](const pmisc::GuildShopItem& each) {
    return each.guild_id() == guildId && each.shop_item_id() == product.id();
  });
  if (known != records.end()) return *known;
  auto& added = *records.Add();
  added.set_guild_id(guildId);
  added.set_shop_item_id(product.id());
  added.set_purchase_count(product.type() == ItemType::SpecialGuildBuff ? 1 : 0);
  return added;
}

bool BuyBuff(Request& request, const pmaster::ShopItem& product) {
  if (product.type() == ItemType::SpecialGuildBuff) {
    StartBuff(request, product);
    return true;
  }
  if (product.type() != ItemType::GuildBuffAll) return false;
  for (const auto* buff : master::MasterCache::GetShopItemByShopId(product.shop_id())) {
    if (buff->type() != ItemType::SpecialGuildBuff || IsRunning(request, buff->id())) continue;
    if (IsReleased(request, *buff)) StartBuff(request, *buff);
  }
  return true;
}

void StartContestBoost(Request& request, const pmaster::ShopItem& product, uint32_t quantity) {
  if (!IsInContestRound(request)) RefuseInReply(ApiErrorCode::ExpiredTimeError);
  const auto mostAssaultOrders = master::MasterUtil::GetConstantValue<uint32_t>("gve_assult_order_limit_value");
  const auto configs = master::SpecialItemConfigMaster::FindAllByShopItemId(product.id());
  Require(!configs.empty(), "the boost isn't configured");
  for (const auto* each : master::BoostGroupMaster::FindAllById(configs.front()->param1())) {
    const auto& boost = Existing(master::Find<pmaster::Boost>(each->boost_id()));
    if (boost.source_main() == proto::BoostSourceMain::GveAssultBust) {
      Require(quantity == 1, "assault orders are given one by one");
      auto& contest = ContestEntryOf(request, GuildOfPlayer(request, guild::GuildRight::OrderAssaults).id());
      if (contest.assult_bust_cnt() >= mostAssaultOrders) RefuseInReply(ApiErrorCode::ShopLimitError);
      contest.set_assult_bust_cnt(contest.assult_bust_cnt() + 1);
    }
    StartBoost(request, boost.id(), quantity);
  }
}

}  // namespace world
