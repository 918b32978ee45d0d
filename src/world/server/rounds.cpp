#include "world/server/rounds.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/contents.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/gacha.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/mission.pb.h"
#include "pmisc/player.pb.h"
#include "world/handlers/economy/season_pass.h"
#include "world/handlers/goals/missions.h"

namespace world {
namespace {

void BeginEvent(Request& request, uint32_t eventId) {
  auto& data = request.Data();
  data.mutable_event_sugoroku()->mutable_list()->erase(eventId);
  data.mutable_event_roulette()->mutable_list()->erase(eventId);
  for (const auto* exchange : master::AllWith<&pmaster::Exchange::event_id>(eventId))
    data.mutable_exchange()->mutable_list()->erase(exchange->id());
}

// Only the step is reset. The points towards a companion of the player's choice are kept.
void BeginGacha(Request& request, uint32_t gachaId) {
  auto& histories = *request.Data().mutable_gacha_history()->mutable_list();
  if (histories.contains(gachaId)) histories[gachaId].set_step(0);
}

}  // namespace

void BeginRounds(Request& request) {
  auto& database = request.World().database;
  if (!database.FindPlayer(request.PlayerId()) || database.IsBot(request.PlayerId())) return;
  const auto lastLogin =
      app::AppDateTime::TryParseDateTime(request.DataOf(request.PlayerId()).player().last_login_at());
  const auto today = app::Appdate(request.Now());  // rounds begin and end with a game day
  if (!lastLogin || today == app::Appdate(*lastLogin)) return;

  // A player who doesn't log in between two rounds is noted here instead.
  auto& note = request.Private<pmisc::BatchHistory>();
  const auto noted = app::AppDateTime::TryParseDateTime(note.day());
  const bool isFromLater = noted && today < app::Appdate(*noted);  // the machine's clock was ahead
  const auto last = noted && !isFromLater ? std::max(*lastLogin, *noted) : *lastLogin;
  if (today == app::Appdate(last)) return;
  if (request.Now() < last) {  // the clock was ahead at the login, too, which then counts as today's
    request.Player().set_last_login_at(request.Date());
    return;
  }

  const auto hasCome = [&](const std::string& date) {
    const auto time = app::AppDateTime::ParseDateTime(date);
    return last < time && time <= request.Now();
  };
  // A round may close before the next one opens, so both dates settle it.
  const auto beginAll = [&]<class Row>(const std::string& (Row::*opening)() const,
                                       const std::string& (Row::*closing)() const, const auto& begin) {
    for (const auto* row : master::MasterRepository::Get<Row>())
      if (hasCome((row->*opening)()) || hasCome((row->*closing)())) begin(request, row->id());
  };
  note.set_batch_name("rounds");
  note.set_day(app::AppDateTime::GetUtcHexText(today.AddHours(12)));  // the same day in neighbouring time zones, too
  beginAll(&pmaster::Event::open_date, &pmaster::Event::close_date, BeginEvent);
  beginAll(&pmaster::EventMissionGroup::open_date, &pmaster::EventMissionGroup::close_date, BeginEventMissions);
  beginAll(&pmaster::SeasonPass::open_date, &pmaster::SeasonPass::close_date, EndSeason);
  beginAll(&pmaster::Gacha::start_date, &pmaster::Gacha::end_date, BeginGacha);
  beginAll(&pmaster::Contents::open_date, &pmaster::Contents::close_date, [](Request& each, uint32_t contentsId) {
    each.Data().mutable_contents()->mutable_list()->erase(contentsId);
  });
}

}  // namespace world
