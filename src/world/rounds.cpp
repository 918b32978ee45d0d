#include "world/rounds.h"

#include "app/clock/app_date_time.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/contents.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/gacha.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/mission.pb.h"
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

// Points towards a companion of one's choice are kept.
void BeginGacha(Request& request, uint32_t gachaId) {
  auto& histories = *request.Data().mutable_gacha_history()->mutable_list();
  if (histories.contains(gachaId)) histories[gachaId].set_step(0);
}

}  // namespace

void BeginRounds(Request& request, engine::DateTime lastLogin) {
  const auto hasCome = [&](const std::string& date) {
    const auto time = app::AppDateTime::ParseDateTime(date);
    return lastLogin < time && time <= request.Now();
  };
  // A world that was started in the last round keeps its dates. The next world's rounds may open before this login.
  const auto beginAll = [&]<class Row>(const std::string& (Row::*opening)() const,
                                       const std::string& (Row::*closing)() const, const auto& begin) {
    for (const auto* row : master::MasterRepository::Get<Row>())
      if (hasCome((row->*opening)()) || hasCome((row->*closing)())) begin(request, row->id());
  };
  beginAll(&pmaster::Event::open_date, &pmaster::Event::close_date, BeginEvent);
  beginAll(&pmaster::EventMissionGroup::open_date, &pmaster::EventMissionGroup::close_date, BeginEventMissions);
  beginAll(&pmaster::SeasonPass::open_date, &pmaster::SeasonPass::close_date, EndSeason);
  beginAll(&pmaster::Gacha::start_date, &pmaster::Gacha::end_date, BeginGacha);
  beginAll(&pmaster::Contents::open_date, &pmaster::Contents::close_date, [](Request& each, uint32_t contentsId) {
    each.Data().mutable_contents()->mutable_list()->erase(contentsId);
  });
}

}  // namespace world
