/*
 * Filters the stored boosts down to those that are still running and apply to contest points. Each
 * result points to its master row without owning it.
 */
#include "features/guild/gve/rules/gve_pt_boosts.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_character.pb.h"

namespace guild {

std::vector<GvEPtBoost> RunningGvEPtBoosts() {
  std::vector<GvEPtBoost> running;
  for (const auto& [id, record] : app::StoredContext::Instance().Get<proto::StoredBoost>()) {
    const auto end = app::AppDateTime::TryParseDateTime(record->expired_at());
    // A boost still runs at the exact moment of its expiry; one whose expiry can't be read is
    // skipped.
    if (!end || *end < app::AppDateTime::Now()) continue;
    const auto boost = master::Find<pmaster::Boost>(record->boost_id());
    // Both source fields have to match, and a boost without a master row is left out.
    const bool isForPoints = boost && boost->source_type() == proto::BoostSourceType::Function &&
                             boost->source_main() == proto::BoostSourceMain::GveEpBoost;
    if (isForPoints) running.push_back({boost.get(), *end});
  }
  return running;
}

}  // namespace guild
