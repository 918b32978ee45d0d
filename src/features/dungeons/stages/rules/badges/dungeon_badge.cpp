#include "features/dungeons/stages/rules/badges/dungeon_badge.h"

#include "app/stored_data/player_queries.h"
#include "engine/rx/operators.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/contents.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_data.pb.h"

namespace dungeons {

bool DungeonStoryBadge::IsShowBadge() {
  const auto story = master::ContentsMaster::FindInPeriodByType(uint32_t(DungeonType::Story));
  if (!story) return false;
  const auto& stored = app::StoredContext::Instance();
  const uint32_t cleared = master::LastClearedStageId(stored, story->id());
  if (cleared == 0) return true;
  const auto next = master::First(master::MasterCache::GetStageByPreviousStageId(cleared), [&story](const auto& stage) {
    return master::FindContents(stage).get() == story.get() && master::IsInPeriod(*master::FindArea(stage)) &&
           master::IsInPeriod(stage);
  });
  return next && app::MaxJobLv(stored) >= next->min_job_lv();
}

bool DungeonBadge::HasBadge() {
  const auto invites = [](const pmaster::Contents* contents) {
    const auto* kind = FindDungeonType(TypeOf(*contents));
    return kind && kind->badgeUnlock != client::ContentType::Default &&
           !common::ContentLock::IsLock(kind->badgeUnlock) &&
           kind->IsShowBadge(app::StoredContext::Instance(), *contents);
  };
  return DungeonStoryBadge::IsShowBadge() || std::ranges::any_of(master::ContentsMaster::FindAllInPeriod(), invites);
}

rx::Observable<bool> DungeonBadge::ObserveBadge() {
  const auto deltas = app::StoredContext::Instance().ObserveStoredDataDelta().Where([](const auto& delta) {
    return delta->has_job() || delta->has_contents() || delta->has_contents_condition() || delta->has_contents_hero() ||
           delta->has_vip();
  });
  const auto hours = DungeonClock::ClockObservable()
                         .Select([](auto) { return app::AppDateTime::Now().Ticks() / engine::TimeSpan::TicksPerHour; })
                         .DistinctUntilChanged();
  return deltas.AsUnit().Merge(hours.AsUnit()).Select([](auto) { return HasBadge(); }).DistinctUntilChanged();
}

}  // namespace dungeons
