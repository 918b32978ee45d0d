#include "features/dungeons/stages/rules/bonuses/dungeon_boost.h"

#include "app/stored_data/stored_context.h"
#include "engine/rx/operators.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/boosts.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_character.pb.h"

namespace dungeons {

namespace {

bool HoldsBoost(uint32_t boostId, engine::DateTime now) {
  return app::FindRecordIf(app::StoredContext::Instance().Get<proto::StoredBoost>(), [&](const auto& held) {
           return held.boost_id() == boostId && app::AppDateTime::IsBefore(now, held.expired_at());
         }) != nullptr;
}

}  // namespace

master::RowPtr<pmaster::Boost> DungeonBoostContent::GetCurrentBoost() const {
  if (sourceMain == proto::BoostSourceMain::None) return nullptr;
  const auto now = app::AppDateTime::Now();
  return master::First(master::MasterCache::GetBoostBySourceMain(sourceMain), [now](const pmaster::Boost& boost) {
    const bool isCampaign =
        boost.effect_target() == proto::BoostEffectTarget::All && app::AppDateTime::IsBefore(now, boost.close_date());
    return isCampaign ? master::IsInSession(boost, now) : HoldsBoost(boost.id(), now);
  });
}

rx::Observable<const pmaster::Boost*> DungeonBoostContent::CurrentBoostObservable() const {
  return DungeonClock::ClockObservable()
      .Select([content = *this](auto) { return content.GetCurrentBoost().get(); })
      .DistinctUntilChanged();
}

rx::Observable<bool> DungeonBoostContent::IsBoostObservable() const {
  return CurrentBoostObservable().Select([](const pmaster::Boost* boost) { return boost != nullptr; });
}

}  // namespace dungeons
