/*
 * Works out how often a fever was lengthened today, what the next extension costs and whether the
 * clock still allows one, from the stored fever record, the terms and the subclass's remaining
 * time.
 */
#include "features/dungeons/stages/rules/bonuses/dungeon_fever_extension.h"

#include <cmath>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/values/rounding.h"
#include "puser/contents.pb.h"

namespace dungeons {

uint32_t DungeonFeverExtension::CurrentExtensionCount() const {
  const auto fever = app::StoredContext::Instance().Get<puser::AbyssFever>();
  // A count charged on an earlier game day reads as 0, so the price and the limit start afresh
  // without a reset.
  return fever && app::IsSameAppdate(fever->charged_at(), app::AppDateTime::Now()) ? fever->charge_count() : 0;
}

uint32_t DungeonFeverExtension::CalcRequirement(uint32_t count) const {
  // The integer division makes the price double in pairs: with a base of 50, counts 0 and 1 cost
  // 50, 2 and 3 cost 100, 4 costs 200.
  return engine::TruncateTo<uint32_t>(std::ldexp(terms.baseCost, static_cast<int>(count / 2)));
}

bool DungeonFeverExtension::IsExtendableTime() const {
  const auto now = app::AppDateTime::Now();
  return app::IsSameAppdate(now.AddSeconds(RemainTimeSeconds()), now);
}

economy::Advertisement DungeonFeverExtension::Advertisement() const {
  return economy::AdvertisementRepository::CreateByType(terms.advertisement);
}

}  // namespace dungeons
