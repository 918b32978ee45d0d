#include "app/clock/app_date_time.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/text.h"
#include "features/common/header/sub_menu_block_view.h"
#include "features/home/hub/buttons/field_important_mission_view.h"
#include "features/home/hub/buttons/field_shop_pack_event_button_group_view.h"
#include "features/home/hub/field_change_menu_view.h"
#include "features/home/surveys/survey_dialog.h"
#include "gallery/gallery.h"

namespace {

void ArriveAtHub(Gallery& gallery) {
  gallery.Open("field_normal");
  gallery.player.CloseArrivalDialogs();
}

const gallery::WayToScene wayToHub("field_normal", ArriveAtHub);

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
  auto& calendars = *world.Player().Get<proto::StoredData>().mutable_login_bonus()->mutable_list();
  calendars[2].set_sequence(3);  // a new player's calendar, as a second page
  ArriveAtHub(*this);
  Press("buffList/button");
  Look("buffs");
  Press("buffList/button");
  Press("liveButton/button");
  Look("live");
  Press("liveButton/button");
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

TEST_F(Gallery, Survey) {
  ArriveAtHub(*this);
  home::SurveyDialog::Show(1);
  Look("introduction");
  Press("answerButton");
  Press("answerButton");
  Look("questions");
  player.Touch("Question1Choice1/toggle");
  Press("answerButton");
  Look("confirmation");
}

TEST_F(Gallery, AdvertisingPortal) {
  ArriveAtHub(*this);
  Press("openButton");
  Press("menuAdvertisingPortal/button");
  Look();
}

// Elements of the hub that the sample world doesn't show.
TEST_F(Gallery, HubCrowded) {
  ArriveAtHub(*this);
  auto& hub = *engine::simulation::FindVisible("changeMenu").Get<home::FieldChangeMenuView>();
  hub.SubMenu().SetDirectMessage(true, true);
  hub.SubMenu().SetMissionBadge(4);
  const auto show = [&hub](const char* name, const char* text, const char* line) {
    auto& object = *hub.Object().FindRecursively(name);
    object.SetActive(true);
    object.FindRecursively(text)->Get<engine::Text>()->SetText(line);
  };
  show("eventButton", "textNotice", "06/01 to 06/20");
  hub.Object().FindRecursively("eventImage")->SetActive(false);
  show("shopBalloon", "textCatchCopy", "Welcome back!");
  show("gachaBalloon", "textCatchCopy", "Free draw");
  auto& shortcuts = *hub.Object().GetInChildren<home::FieldShopPackEventButtonGroupView>();
  shortcuts.Subscriptions().Clear();  // otherwise the next check would hide them again
  for (const char* name : {"shopPackButton", "eventMissionButton"}) {
    hub.Object().FindRecursively(name)->Get<home::FieldSceneJumpButton>()->SetActiveButton(true);
  }
  hub.Object().FindRecursively("liveButton")->SetActive(true);
  Look();
}

TEST_F(Gallery, DirectMessages) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("buttonDirectMessage/button");
  player.Settle();
  Look("list");
  Press("Cell0/tapBtn");
  player.Settle();
  Look("message");
}
