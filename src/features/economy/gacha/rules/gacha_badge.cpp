/*
 * Decides whether the summon entry shows a badge for an untaken free draw. HasBadge goes through
 * the gachas in the master data and compares each candidate with the player's stored history by
 * way of CanDrawFree. ObserveBadge runs that check again whenever the minute changes or the
 * history is stored.
 */
#include "features/economy/gacha/rules/gacha_badge.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "master/master_repository.h"
#include "master/queries/gacha.h"
#include "pmaster/gacha.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/enumeration.h"

namespace economy {

bool CanDrawFree(const pmaster::Gacha& gacha, const puser::GachaHistory& history, engine::DateTime now) {
  // These draws don't depend on the day: with single_free at 1 and a single_count of 0, one is
  // left.
  if (history.single_count() < gacha.single_free() || history.lump_count() < gacha.lump_free()) return true;
  const auto daily = schema::Known<master::GachaDailyFree>(gacha.daily_free());
  if (master::IsSingle(daily)) return GachaHelper::CanDrawDate(history.free_daily_single_date(), now);
  return master::IsLump(daily) && GachaHelper::CanDrawDate(history.free_daily_lump_date(), now);
}

bool GachaBadge::HasBadge() {
  const auto& histories = app::StoredContext::Instance().Get<proto::StoredGachaHistory>();
  return std::ranges::any_of(master::MasterRepository::Get<pmaster::Gacha>(), [&](const pmaster::Gacha* gacha) {
    if (gacha->id() == GachaRepository::TutorialGachaId || !master::IsIncludeFreeLot(*gacha) ||
        !master::IsInSession(*gacha))
      return false;
    const auto history = app::FindRecord(histories, gacha->id());
    // Without a record the player has never drawn here, so the free draws that IsIncludeFreeLot
    // found are all left.
    return !history || CanDrawFree(*gacha, *history, app::AppDateTime::Now());
  });
}

rx::Observable<bool> GachaBadge::ObserveBadge(const rx::Observable<engine::DateTime>& clock) {
  // The clock matters as well as the draws, since sessions open and close and the game day changes
  // without a new draw. Once a minute is enough for that.
  const auto minutes = clock.Select([](engine::DateTime now) { return now.Minute(); }).DistinctUntilChanged();
  const auto draws = app::StoredContext::Instance().ObserveStoredData<proto::StoredGachaHistory>();
  return minutes.AsUnit().Merge(draws.AsUnit()).Select([](auto) { return HasBadge(); }).DistinctUntilChanged();
}

}  // namespace economy
