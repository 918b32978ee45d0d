#include "features/gvg/practice/gvg_training_root_behaviour.h"
#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"
#include "support/world_clock.h"

namespace {

void LeadGuild(Gallery& gallery) {
  gallery.world.Player().Merge(
      "proto.StoredData { guild_info { guild_id: 1 guild_member_role: 1 guild_name: 'Lantern Watch' } }");
}

const gallery::WayToScene bidding("gvg_bidding", [](Gallery& gallery) {
  LeadGuild(gallery);
  gallery.Open("gvg_bidding");
});
const gallery::WayToScene practice("gvg_training", [](Gallery& gallery) {
  LeadGuild(gallery);
  gallery.Open("gvg_training");
});

}  // namespace

TEST_F(Gallery, WarBidding) {
  LeadGuild(*this);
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
  LeadGuild(*this);
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  Open("gvg_bidding");
  Look();
}

TEST_F(Gallery, WarPractice) {
  LeadGuild(*this);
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
