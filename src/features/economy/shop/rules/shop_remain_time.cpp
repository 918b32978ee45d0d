#include "features/economy/shop/rules/shop_remain_time.h"

#include "app/text/localized_format_string.h"
#include "master/master_util.h"

namespace economy {

std::string ShopRemainTime::GetFormatTimeString() const {
  if (timeSpan.Days() >= 1) return app::Term("Days", timeSpan.Days());
  return engine::Format("{0:00}：{1:00}：{2:00}", timeSpan.Hours(), timeSpan.Minutes(), timeSpan.Seconds());
}

bool ShopRemainTime::IsOverMaxDay() const {
  constexpr uint32_t kDays = 7;
  return timeSpan.Days() > int64_t{master::MasterUtil::GetConstantValue<uint32_t>("shop_close_display_day", kDays)};
}

}  // namespace economy
