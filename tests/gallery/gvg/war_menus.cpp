#include "gallery/gallery.h"
#include "support/world_clock.h"

namespace {

const gallery::WayToScene bidding("gvg_bidding", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("gvg_bidding");
});
const gallery::WayToScene practice("gvg_training", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("gvg_training");
});

}  // namespace

TEST_F(Gallery, WarBidding) {
  JoinGuild();
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  Look("fields");
  Press("buttonAction");
  Press("numberButtons.4/buttonUp");
  Look("bid");
  Press("closeButton");
  Press("Cell0/button");
  Look("holder");
  Press("buttonHistory");
  Look("history");
}

TEST_F(Gallery, WarBiddingInBattle) {
  JoinGuild();
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  Open("gvg_bidding");
  Look();
}

TEST_F(Gallery, WarPractice) {
  JoinGuild();
  Open("gvg_training");
  Look("free");
  Press("buttonHistory");
  Look("history");
  Press("closeButton");
  Press("buttonCreateRoom");
  Look("newRoom");
  Press("closeButton");
  Press("buttonSearchRoom");
  Look("rooms");
  Press("buttonConditionFilter");
  Look("filter");
  Press("buttonDecide");
  Press("Cell0/buttonMatchRequest");
  Look("password");
  Press("buttonCancel");
  Press("closeButton");
  Press("buttonRamdomMatch");
  Press("positiveButton");
  Press("positiveButton");
  Look("battle");
}
