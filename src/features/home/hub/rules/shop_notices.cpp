/*
 * Derives the hub's shop messages from the master data, the player's purchases and the current
 * time. The reminder about packs first checks the saved time of the last reminder, then collects
 * the names of packs that run out. Asking for the text doesn't mark it as shown; the caller does
 * that with SaveReminded, or the same text comes back on the next call. The other functions keep
 * no state and can be called in any order.
 */
#include "features/home/hub/rules/shop_notices.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/owned.h"
#include "master/queries/shops.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/stored_data.pb.h"

namespace home {
namespace {

constexpr double kMinDayReminder = 3;

bool IsRunningOut(const pmaster::ShopItem& pack) {
  if (pack.type() != proto::ShopItemType::SpecialDailyPack && pack.type() != proto::ShopItemType::MonthlyBoostPack)
    return false;
  const auto bought = economy::FindUserShopItem(app::StoredContext::Instance(), pack.id());
  const auto end = bought ? app::AppDateTime::TryParseDateTime(bought->expired_at()) : std::nullopt;
  if (!end) return false;
  const double daysLeft = (*end - app::AppDateTime::Now()).TotalDays();
  // A pack that has already ended doesn't count, and the limit itself does: 2.5 or exactly 3 days
  // left give true, 3.1 days or 0 give false.
  return daysLeft > 0 && daysLeft <= kMinDayReminder;
}

}  // namespace

std::string DailyPackContinuePurchaseUtil::GetDailyPackReminderText() {
  // Stands in when no reminder was ever saved, so the first check doesn't mistake the player for
  // one already reminded today.
  const auto never = app::AppDateTime::FromUnixTime(0);
  const auto last = app::SaveData::Instance().GetData(app::SaveDataKey::DailyPackContinuePurchase, never);
  if (app::IsSameAppdate(last, app::AppDateTime::Now())) return {};

  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  const auto beginnerShopOpening = app::AppDateTime::TryParseDateTime(player->newbie_shop_opened_at());
  std::string text;
  for (const auto* const item : master::ShopItemMaster::FindAllInPeriod(beginnerShopOpening)) {
    if (IsRunningOut(*item)) text += "\n" + master::MasterUtil::GetText(item->text_name());
  }
  return text;
}

void DailyPackContinuePurchaseUtil::SaveReminded() {
  app::SaveData::Instance().SetData(app::SaveDataKey::DailyPackContinuePurchase, app::AppDateTime::Now());
}

uint32_t FindWaitingDailyPack(engine::DateTime now) {
  auto packs = master::GetSpecialDailyPacksWithoutExpiredItem(app::StoredContext::Instance(), now);
  // Packs whose reward can't be received at `now` go first, so that the earliest end is sought
  // only among those with something to collect.
  std::erase_if(packs, [now](const auto& pack) { return !master::CanReceiveReward(*pack, now); });
  const auto endOf = [](const auto& pack) { return app::AppDateTime::ParseDateTime(pack->expired_at()); };
  return packs.empty() ? 0 : std::ranges::min(packs, {}, endOf)->shop_item_id();
}

std::vector<engine::DateTime> GetDateTimeShopSpecialSale() {
  const auto& stored = app::StoredContext::Instance();
  // Sorts the sales by display number as they are added. A multimap keeps sales that share a
  // number, in the order in which they were found.
  std::multimap<uint32_t, engine::DateTime> byDisplayOrder;
  for (const auto& sale : economy::RunningSpecialSales(stored)) {
    const auto row = master::Find<pmaster::ShopSpecialSale>(sale->shop_special_sale_id());
    if (!row) continue;
    const auto bought = economy::FindUserShopItem(stored, row->shop_item_id());
    // An item without a purchase record counts as available; one with 3 of 3 purchases is sold
    // out.
    const bool isSoldOut = bought && bought->purchase_count() == bought->purchase_total_count();
    if (!isSoldOut)
      byDisplayOrder.emplace(row->display_primary_num(), app::AppDateTime::ParseDateTime(sale->expired_at()));
  }
  std::vector<engine::DateTime> ends;
  for (const auto& [order, end] : byDisplayOrder) ends.push_back(end);
  return ends;
}

std::string GetShopCatchCopy() {
  const auto& stored = app::StoredContext::Instance();
  // The order sets the precedence: a returning player who also counts as a beginner gets the
  // returning player's line. If a line is absent or empty, the search moves on, and the last row
  // applies to everyone.
  const std::pair<bool, const char*> lines[] = {
      {app::IsComebackPlayer(stored), "home_display_label_shop_comeback"},
      {master::IsAnyBuyItemForBeginner(stored), "home_display_label_shop_beginner"},
      {true, "home_display_label_shop"},
  };
  for (const auto& [applies, key] : lines) {
    const auto line = applies ? master::MasterUtil::TryGetConstantValue<std::string>(key) : std::nullopt;
    if (line && !line->empty()) return *line;
  }
  return {};
}

}  // namespace home
