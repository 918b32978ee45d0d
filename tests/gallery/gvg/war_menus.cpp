#include "gallery/gallery.h"
#include "pmisc/gvg.pb.h"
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
  auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
  std::ranges::find(bids, 3u, &pmisc::GvgBid::guild_id)->set_battle_field_id(2);
  Open("gvg_bidding");
  Look("ownWar");
  Press("Cell3/button");
  Look("onlyBidder");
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
