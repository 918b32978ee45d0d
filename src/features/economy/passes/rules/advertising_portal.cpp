/*
 * Builds the portal's rows from the open advertisement slots and decides when the portal's own
 * badge is lit. Rows are grouped by type: slots are first folded into one availability flag per
 * type, then each type is joined with its texts. The badge rests on a single saved time, which
 * Showed writes and ShowsBadge compares with the clock.
 */
#include "features/economy/passes/rules/advertising_portal.h"

#include <map>

#include "app/advertising/ads_context.h"
#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/save_data/save_data.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "features/economy/passes/rules/advertisement.h"
#include "features/economy/passes/rules/advertisement_badge.h"
#include "master/master_repository.h"
#include "pmaster/advertising.pb.h"
#include "schema/each_row.h"

namespace economy {
namespace {

using app::SaveDataKey;
using Type = proto::AdvertisingType;

struct Terms {
  const char *name, *description;
};

// Serves two purposes: the texts of the rows, and the set of types whose badges Showed ends. A
// type without an entry is logged and gets no row, even when it has open slots.
const std::map<Type::Enum, Terms> kTerms = {
    {Type::Gacha, {"Field/Gacha", "Dialog/WatchAdsPortalGachaDescription"}},
    {Type::Shop, {"Field/CorpsShop", "Dialog/WatchAdsPortalRorizShopDescription"}},
    {Type::Mission, {"Field/Mission", "Dialog/WatchAdsPortalMissionDescription"}},
    {Type::OptionSkill, {"Blacksmith/SubOptionChange", "Dialog/WatchAdsPortalOptionSkillDescription"}},
    {Type::DungeonAbyss, {"Dungeon/Abyss", "Dialog/WatchAdsPortalDungeonAbyssDescription"}},
    {Type::DungeonWeekMonster, {"Dungeon/WeekMonster", "Dialog/WatchAdsPortalDungeonWeekMonsterDescription"}},
    {Type::DungeonTreasure, {"Dungeon/Treasure", "Dialog/WatchAdsPortalDungeonTreasureDescription"}},
    {Type::EquipmentEvolutionSynthesis,
     {"SolicitSynthesisLabel", "Dialog/WatchAdsPortalEvolutionSynthesisDescription"}},
};

// The saved value is the time after which the badge may show again. With nothing saved, the
// default DateTime takes its place.
bool ShowsBadge(engine::DateTime now) {
  return app::AdsContext::Instance().RewardedAd().IsOffered() &&
         now > app::SaveData::Instance().GetData(SaveDataKey::AdvertisingPortalBadge, engine::DateTime());
}

}  // namespace

std::vector<AdvertisingPortalData> AdvertisingPortal::CreateDataList() {
  std::map<Type::Enum, bool> hasViewsLeft;
  schema::UseEach(master::MasterRepository::Get<pmaster::Advertising>(), [&](const auto* row) {
    const Advertisement slot(*row);
    if (!slot.IsOpen()) return;
    const bool isAvailable = slot.GetRemainingCount() != 0;
    // The index creates the entry as false, so a type whose open slots are all used up still gets
    // a row, marked unavailable. Slots with 0 and 2 views left give false, then true.
    hasViewsLeft[slot.Type()] |= isAvailable;
  });

  std::vector<AdvertisingPortalData> offers;
  // The map iterates in ascending enum value, which sets the order of the rows.
  for (const auto& [type, isAvailable] : hasViewsLeft) {
    if (const auto terms = kTerms.find(type); terms != kTerms.end())
      offers.push_back({app::Term("Dialog/WatchAdsPortal", app::Term(terms->second.name)),
                        app::Term(terms->second.description), isAvailable, type});
    else
      engine::LogError(engine::Format("Undefied adverting portal, type: {0}!", static_cast<int>(type)));
  }
  return offers;
}

void AdvertisingPortalBadge::Showed(engine::DateTime now) {
  // Stores the game day of `now` plus one day, so ShowsBadge stays false until the clock has
  // passed that value.
  app::SaveData::Instance().SetData(SaveDataKey::AdvertisingPortalBadge, app::Appdate(now).AddDays(1));
  for (const auto& [type, terms] : kTerms) AdvertisementBadge::Showed(type);
}

rx::Observable<bool> AdvertisingPortalBadge::ObserveBadge(const rx::Observable<engine::DateTime>& clock) {
  // The state is recomputed just on clock values, so a badge ended by Showed goes out with the
  // next one.
  return clock.StartWith(app::AppDateTime::Now()).Select(ShowsBadge).DistinctUntilChanged();
}

}  // namespace economy
