#include "app/clock/app_date_time.h"
#include "gallery/gallery.h"

namespace {

// The player has tickets for many rolls, but no free roll.
TEST_F(Gallery, EventGames) {
  const std::string now = app::AppDateTime::GetUtcHexText(app::AppDateTime::FromUnixTime(world.UnixNow()));
  world.Player().Merge(
      "proto.StoredData { event_roulette { list { key: 5502 value { roulette_id: 5502 last_play_at: '" + now +
      "' } } } }");
  Open("event");
  for (const std::string game : {"5501", "5502", "5503"}) {
    Press("Event" + game + "/buttonTab");
    Look(game);
  }
}

TEST_F(Gallery, EventBoard) {
  Open("event");
  Press("Event5501/buttonTab");
  Press("lapRewardListDialogOpenButton");
  Look("rewards");
  Press("closeButton");
  Press("rollButton");
  player.Settle();
  player.Wait(5);
  Look("reward");
}

TEST_F(Gallery, EventExchange) {
  Open("event");
  Press("Event5503/buttonTab");
  Press("Cell1/row/buttons/exchangeButton");
  Look();
}

TEST_F(Gallery, EventPortalPages) {
  Open("event_portal");
  for (const std::string cell : {"Cell1", "Cell2", "Cell0"}) {
    Press(cell + "/button");
    Look(cell);
  }
}

}  // namespace
