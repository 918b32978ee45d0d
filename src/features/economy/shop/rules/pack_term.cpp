#include "features/economy/shop/rules/pack_term.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "engine/text/format.h"
#include "engine/text/localization.h"
#include "proto/enum_reward.pb.h"
#include "puser/shop.pb.h"

namespace economy {
namespace {

// The pack's end. An unreadable date counts as now, so the pack has ended.
engine::DateTime EndOf(const puser::ShopItem& pack) {
  return app::AppDateTime::TryParseDateTime(pack.expired_at()).value_or(app::AppDateTime::Now());
}

}  // namespace

bool IsTimedPack(uint32_t shopItemType) {
  using Type = proto::ShopItemType;
  constexpr Type::Enum kPacks[] = {Type::SpecialDailyPack, Type::SpecialStory,        Type::SpecialMaxJobLv,
                                   Type::SpecialLoginDays, Type::SpecialUrCollection, Type::MonthlyBoostPack};
  return std::ranges::count(kPacks, shopItemType) > 0;
}

bool EndsWithItsDays(uint32_t shopItemType) {
  using Type = proto::ShopItemType;
  return shopItemType == Type::SpecialDailyPack || shopItemType == Type::MonthlyBoostPack;
}

int RemainingPackDays(const puser::ShopItem& pack) {
  return static_cast<int>((EndOf(pack).AddDays(1) - app::AppDateTime::Now()).TotalDays());
}

std::string PackEndText(const puser::ShopItem& pack) {
  const auto date = EndOf(pack);
  return engine::CurrentLanguage() == "ja" ? engine::Format("{0}月{1}日", date.Month(), date.Day())
                                           : date.ToString("MMMM d");
}

}  // namespace economy
