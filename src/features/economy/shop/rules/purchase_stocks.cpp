#include "features/economy/shop/rules/purchase_stocks.h"

#include "engine/errors.h"
#include "engine/text/names.h"
#include "pmaster/shop.pb.h"
#include "schema/enumeration.h"

namespace economy {
namespace {

using app::Term;
using engine::DateTime;
using engine::TimeSpan;

TimeSpan Until(DateTime then, DateTime now) { return std::max(then - now, TimeSpan()); }

DateTime NextMonday(DateTime day) {
  const int daysSinceMonday = (static_cast<int>(day.DayOfWeek()) + 6) % 7;
  return day.Date().AddDays(7 - daysSinceMonday);
}

DateTime NextMonth(DateTime day) {
  return day.Month() == 12 ? DateTime(day.Year() + 1, 1, 1) : DateTime(day.Year(), day.Month() + 1, 1);
}

app::LocalizedFormatString PeriodName(ShopItemResetType type) {
  switch (type) {
    case ShopItemResetType::None:
      return {};
    case ShopItemResetType::Daily:
      return Term("Shop/TodayOnly");
    case ShopItemResetType::Weekly:
      return Term("Shop/WeekOnly");
    case ShopItemResetType::Monthly:
      return Term("Shop/MonthOnly");
  }
  return {};
}

}  // namespace

std::optional<DateTime> PurchaseResetDate(ShopItemResetType type, DateTime lastPurchaseDate) {
  switch (type) {
    case ShopItemResetType::None:
      return std::nullopt;
    case ShopItemResetType::Daily:
      return lastPurchaseDate.Date().AddDays(1);
    case ShopItemResetType::Weekly:
      return NextMonday(lastPurchaseDate);
    case ShopItemResetType::Monthly:
      return NextMonth(lastPurchaseDate);
  }
  throw engine::ArgumentError("invalid purchase limit reset type : " + std::to_string(uint32_t(type)), "type");
}

ShopItemLimitPurchaseStock::ShopItemLimitPurchaseStock(const pmaster::ShopItem& item, const PurchaseHistory& history,
                                                       DateTime now)
    : maxPurchaseCount(item.limit_count()), purchasedCount(history.purchasedCount) {
  const auto type = schema::Known<ShopItemResetType>(item.limit_type());
  const auto reset = PurchaseResetDate(type, history.lastPurchaseDate);
  const bool isOver = reset != PurchaseResetDate(type, now);  // also after the server's clock was set back
  if (isOver) purchasedCount = 0;
  if (reset && !isOver) purchaseRemainTime = Until(*reset, now);
  isUnlimited = !reset && maxPurchaseCount == 0;
  conditionString = PeriodName(type);
}

ShopItemFreePurchaseStock::ShopItemFreePurchaseStock(const pmaster::ShopItem& item, const PurchaseHistory& history,
                                                     DateTime now)
    : maxPurchaseCount(item.free_count()), purchasedCount(history.purchasedCount) {
  const auto type =
      maxPurchaseCount == 0 ? ShopItemResetType::None : schema::Known<ShopItemResetType>(item.limit_type());
  if (type != ShopItemResetType::None && type != ShopItemResetType::Daily)
    throw engine::ArgumentError("invalid purchase free reset type : " + engine::EnumName(type), "limit_type");

  const DateTime next = history.lastPurchaseDate.AddMinutes(item.free_interval());
  const bool isReset = type == ShopItemResetType::Daily && history.lastPurchaseDate.Date() != now.Date();
  if (isReset) purchasedCount = 0;
  purchaseRemainTime = isReset ? TimeSpan() : Until(next, now);
  // Free purchases that never reset need an interval.
  const bool hasInterval = item.free_interval() != 0;
  isStock = purchasedCount < maxPurchaseCount || (maxPurchaseCount == 0 && hasInterval);
  canPurchase = isStock && (isReset || next <= now) && (type == ShopItemResetType::Daily || hasInterval);
  if (type == ShopItemResetType::Daily) conditionString = Term("Shop/DailyFreeCount", maxPurchaseCount);
}

}  // namespace economy
