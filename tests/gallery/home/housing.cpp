#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"
#include "scene/navigation/transition.h"
namespace {

void EnterOwnRoom(Gallery& gallery) {
  gallery.Open("field_normal");
  gallery.player.CloseArrivalDialogs();
  gallery.Press("buttonRoriz/button");
}

TEST_F(Gallery, HousingPlacement) {
  EnterOwnRoom(*this);
  Press("interiorButton");
  Look("decorate");
  Press("leavePlacement");
  Press("summonItemButton");
  Look("furnish");
  Press("place207/button");
  Look("list");
  Press("Cell0/button");
  Look("place");
}

TEST_F(Gallery, HousingBook) {
  EnterOwnRoom(*this);
  Press("buttonCharacterBook/button");
  Look("list");
  Press("Cell0/button");
  Look("guest");
}

TEST_F(Gallery, HousingMenus) {
  EnterOwnRoom(*this);
  Look("room");
  Press("receiveThanks");
  player.Settle();
  Look("thanks");
  Press("buttonOk");
  Press("buttonCompleteReward/button");
  Look("milestones");
  Press("closeButton");
  Press("buttonLikeList/button");
  player.Settle();
  Look("likes");
}

TEST_F(Gallery, HousingShop) {
  EnterOwnRoom(*this);
  Press("shopButton");
  Look("lights");
  Press("Decor/buttonTab");
  Look("decor");
  Press("Cell0/buttonPurchase");
  Look("buy");
}

TEST_F(Gallery, HousingArrival) {
  world.Player().Merge(R"(proto.StoredData {
    roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 ap: 6 next_lottery_at: "65000000" } } }
    roriz_item_area { list { key: 65637 value { room_number: 1 roriz_item_area_id: 101 item_id: 36001 roriz_visitor_lineup_id_1: 11 lineup_return_at1: "65000000" } } }
  })");
  Open("field_normal");
  player.CloseArrivalDialogs();
  Look("guest");
  Press("buttonSkip");
  Look("thanks");
  Press("closeButton");
  scene::Transition::Jump("field_normal");  // without thanks, the light goes out
  Press("negativeButton");
  Look("dark");
}

}  // namespace
