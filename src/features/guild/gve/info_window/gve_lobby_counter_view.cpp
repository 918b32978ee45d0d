/*
 * Fetches the contest's state once, then refreshes the score counter every half second. Follow
 * restarts this chain: it stops the old ticks, hides the counter and starts Load, which begins new
 * ticks only if the guild has entered the contest.
 */
#include "features/guild/gve/info_window/gve_lobby_counter_view.h"

#include "app/stored_data/player_queries.h"
#include "engine/rx/time.h"
#include "features/guild/gve/rules/gve_entry.h"
#include "net/api/guild_contents_api.h"
#include "proto/gvg.pb.h"

namespace guild {

void GvELobbyCounterView::Follow(bool isInContest) {
  ticks.Clear();
  battleCounter->Object().SetActive(false);
  const bool hasBattle = isInContest && app::IsInGuild(app::StoredContext::Instance());
  loading = hasBattle ? Load().Owned() : rx::Disposable();
}

engine::Task<> GvELobbyCounterView::Load() {
  constexpr double kTickSeconds = 0.5;
  schedule.SetGvETopResponse(co_await net::GvEApi::TopAsync().UntilAnswered());
  if (HasEnteredGvE(schedule)) ticks = rx::Timer(0, kTickSeconds).Subscribe([this](auto) { UpdateTimer(); });
}

void GvELobbyCounterView::UpdateTimer() {
  schedule.Update();
  // The header is derived anew at each tick, so the counter can appear or hide as time passes
  // without another request.
  const bool isShown = GvEHeaderOf(schedule) == GvEHeader::Battle;
  battleCounter->Object().SetActive(isShown);
  if (!isShown) return;
  battleCounter->SetEnableGauge(schedule.Status() != GvEStatus::Aggregate);
  battleCounter->UpdateView(schedule);
}

}  // namespace guild
