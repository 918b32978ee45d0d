#include "features/economy/shop/rules/shop_item_texts.h"

#include <vector>

#include "app/clock/app_date_time.h"
#include "app/text/number_text.h"
#include "features/economy/shop/rules/guild_buff.h"
#include "features/economy/shop/rules/pack_term.h"
#include "features/economy/shop/rules/shop_item.h"
#include "features/economy/shop/rules/shop_remain_time.h"

namespace economy {
namespace {

using app::Term;

std::string CountText(const std::string& period, uint32_t purchased, uint32_t most) {
  return (period.empty() ? "" : period + " ") + Term("Shop/RemainCount", purchased, most).ToString();
}

void AppendStep(const ShopItemGacha& gacha, std::vector<std::string>& terms) {
  if (const auto* const step = gacha.CurrentGachaConfig(); step && gacha.CanPurchase())
    terms.push_back(Term("Shop/GachaStep", step->seq_id()));
  if (const std::string description = gacha.DescriptionText(); !description.empty()) terms.push_back(description);
}

void AppendBuff(const ShopItem& buff, std::vector<std::string>& terms) {
  terms.push_back(Term("Shop/BuffLevel", GuildBuff(buff).level));
  if (const std::string time = RunningBuffText(buff); !time.empty()) terms.push_back(time);
}

std::string RunningPackText(const ShopItem& item) {
  if (!EndsWithItsDays(item.ItemType()) || !item.IsPurchasing()) return {};
  return Term("Shop/DailyPackRemainDays", RemainingPackDays(*item.Bought()));
}

std::string EndOfSaleText(const ShopItem& item) {
  const ShopRemainTime left{item.DisplayEndDate() - app::AppDateTime::Now()};
  if (left.timeSpan <= engine::TimeSpan() || left.IsOverMaxDay()) return {};
  return Term("Shop/UntilEnd", left.GetFormatTimeString());
}

}  // namespace

std::string LabelText(const ShopItem& item) {
  if (!item.IsUnlocked()) return {};
  switch (item.CurrentLabelType()) {
    case ShopItemLabelType::New:
      return Term("NewLabel");
    case ShopItemLabelType::Event:
      return Term("Shop/LabelEvent");
    case ShopItemLabelType::Hot:
      return Term("Shop/LabelHot");
    default:
      return {};
  }
}

std::string RunningBuffText(const ShopItem& item) {
  if (item.ItemType() != proto::ShopItemType::SpecialGuildBuff) return {};
  const ShopRemainTime left{RemainingBuffTime(item)};
  return left.timeSpan > engine::TimeSpan() ? Term("Shop/BuffRunsFor", left.GetFormatTimeString()).ToString() : "";
}

std::string PurchaseTerms(const ShopItem& item) {
  std::vector<std::string> terms;
  if (item.IsUnlocked()) {
    if (const std::string days = RunningPackText(item); !days.empty()) terms.push_back(days);
    if (const auto gacha = item.Gacha()) AppendStep(*gacha, terms);
    if (item.ItemType() == proto::ShopItemType::SpecialGuildBuff) AppendBuff(item, terms);
    const auto limit = item.LimitPurchaseStock();
    const auto free = item.FreePurchaseStock();
    if (limit.maxPurchaseCount > 0)
      terms.push_back(CountText(limit.conditionString, limit.purchasedCount, limit.maxPurchaseCount));
    if (free.maxPurchaseCount > 0)
      terms.push_back(
          CountText(free.conditionString, std::min(free.purchasedCount, free.maxPurchaseCount), free.maxPurchaseCount));
    if (free.isStock && free.purchaseRemainTime > engine::TimeSpan())
      terms.push_back(
          Term("Shop/FreePurchaseRemainTime", ShopRemainTime{free.purchaseRemainTime}.GetFormatTimeString()));
    if (item.Master().bonus_mileage() != 0)
      terms.push_back(Term("Shop/BonusCount", app::ToCommaString(item.Master().bonus_mileage())));
    for (const auto& bonus : item.FirstPurchaseBonus())
      terms.push_back(Term("Shop/FirstPurchaseBonus", bonus.Name(), bonus.quantity));
  }
  if (const std::string end = EndOfSaleText(item); !end.empty()) terms.push_back(end);
  std::string lines;
  for (const auto& term : terms) lines += (lines.empty() ? "" : "\n") + term;
  return lines;
}

}  // namespace economy
