/*
 * Loads the decks on offer, locks reloading for a time and remembers the hours of the last hire.
 * List combines two requests, the offers and then the summaries of their players. Only Reload
 * starts the lock, so the first List leaves reloading possible.
 */
#include "features/social/mercenaries/requests/mercenary_search.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "master/master_util.h"
#include "net/api/lobby_api.h"
#include "proto/battle_player.pb.h"
#include "proto/lobby.pb.h"
#include "schema/each_row.h"

namespace social {

engine::Task<> DispatchCorpsSearch::List() {
  const auto reply = co_await net::MercenaryApi::List();
  std::vector<uint64_t> players;
  for (const auto& mercenary : reply->list()) players.push_back(mercenary.other_player().player_id());
  const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(std::move(players));
  // Cleared only after both requests, so the old results stay visible to callers during the wait
  // and if a request throws.
  results.clear();
  // Advances with the offers, so this relies on the summaries coming back in the order of the ids.
  auto summary = summaries.begin();
  schema::UseEach(reply->list(), [&](const proto::MercenaryDetail& mercenary) {
    DispatchCorpsPlayer player(mercenary.battle_player(), *summary++, mercenary.total_job_level());
    results.push_back(
        std::make_shared<DispatchCorpsSearchResult>(mercenary.id(), mercenary.hired(), std::move(player)));
  });
  isLoaded = true;
}

engine::Task<> DispatchCorpsSearch::Reload() {
  co_await List();
  // Set after the wait, so a reload that throws does not lock the next one.
  lastReloadDate = app::AppDateTime::Now();
}

uint32_t DispatchCorpsSearch::TimeToReload(engine::DateTime now) const {
  if (!lastReloadDate) return 0;
  const auto interval = master::MasterUtil::GetConstantValue<int64_t>("mercenary_update_interval");
  const auto elapsed = static_cast<int64_t>((now - *lastReloadDate).TotalSeconds());
  // With an interval of 60, 45 elapsed seconds leave 15, and 70 leave 0. If the clock was set
  // back, the upper bound keeps the wait at 60.
  return static_cast<uint32_t>(std::clamp<int64_t>(interval - elapsed, 0, interval));
}

void DispatchCorpsSearch::Remove(uint64_t id) {
  std::erase_if(results, [id](const SearchResultPtr& result) { return result->id == id; });
}

// For offers of 24, 48 and 72 hours and a remembered 48, the result is 1. Hours that are no longer
// offered give 0, as does an empty list, where 0 is not a valid index.
size_t HireTime::PreselectedOffer(const std::vector<HireOffer>& offers) {
  const auto hours = app::SaveData::Instance().GetData(app::SaveDataKey::MercenaryHireTime, uint32_t{48});
  const auto found = std::ranges::find(offers, hours, &HireOffer::hours);
  return found == offers.end() ? 0 : static_cast<size_t>(found - offers.begin());
}

void HireTime::Save(uint32_t hours) { app::SaveData::Instance().SetData(app::SaveDataKey::MercenaryHireTime, hours); }

}  // namespace social
