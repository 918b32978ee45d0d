#include "app/clock/app_date_time.h"
#include "gallery/gallery.h"

namespace {

void ArriveAtHub(Gallery& gallery) {
  gallery.Open("field_normal");
  gallery.player.CloseArrivalDialogs();
}

const gallery::WayToScene hub("field_normal", ArriveAtHub);

}  // namespace

TEST_F(Gallery, HubArrival) {
  const auto threeDaysAgo = app::AppDateTime::GetUtcHexTextByBackSeconds(3 * 24 * 3600);
  world.Player().Get<proto::StoredData>().mutable_player()->set_opened_at(threeDaysAgo);
  Open("field_normal");
  Look("news");
  Press("closeButton");
  Look("loginBonus");
  Press("closeButton");
  Look("offerWall");
}

TEST_F(Gallery, HubMenus) {
  ArriveAtHub(*this);
  Press("buffList/button");
  Look("buffs");
  Press("buffList/button");
  Press("buttonRoriz/button");
  Look("room");
  Press("buttonBackHome");
  Press("openButton");
  Press("menuLoginBonus/button");
  Look("loginBonusPreview");
}

TEST_F(Gallery, SettingsDeletePlayer) {
  Open("settings");
  Press("Account/buttonTab");
  Look("account");
  Press("deletePlayer/button");
  Look();
}
