#include "features/economy/shop/rules/pack_term.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "engine/text/format.h"
#include "engine/text/localization.h"
#include "proto/enum_reward.pb.h"
#include "puser/shop.pb.h"

namespace economy {

bool IsTimedPack(uint32_t shopItemType) {
  using Type = proto::ShopItemType;
  constexpr Type::Enum kPacks[] = {Type::SpecialDailyPack, Type::SpecialStory,        Type::SpecialMaxJobLv,
                                   Type::SpecialLoginDays, Type::SpecialUrCollection, Type::MonthlyBoostPack};
  return std::ranges::count(kPacks, shopItemType) > 0;
}

int RemainingPackDays(const puser::ShopItem& pack) {
  const auto end = app::AppDateTime::ParseDateTime(pack.expired_at());
  return static_cast<int>((end.AddDays(1) - app::AppDateTime::Now()).TotalDays());
}

std::string PackEndText(const puser::ShopItem& pack) {
  const auto date = app::AppDateTime::ParseDateTime(pack.expired_at());
  return engine::CurrentLanguage() == "ja" ? engine::Format("{0}月{1}日", date.Month(), date.Day())
                                           : date.ToString("MMMM d");
}

}  // namespace economy
