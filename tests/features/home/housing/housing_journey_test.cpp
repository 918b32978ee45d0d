#include "app/clock/app_date_time.h"
#include "engine/animation/animation_clip.h"
#include "engine/camera/camera.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/scene_world.h"
#include "engine/simulation/inspection.h"
#include "features/home/housing/good_list_dialog.h"
#include "features/home/housing/roriz_scene.h"
#include "master/look_up.h"
#include "net/api/roriz_api.h"
#include "net/api/shop_api.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_system.pb.h"
#include "scene/back_key_event.h"
#include "scene/window/window.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/pointer.h"
#include "support/sample_ids.h"

namespace home {
namespace {

using testing::Contains;

struct HousingJourney : support::JourneyTest {
  void EnterRoom() {
    Open("field_normal");
    player.CloseArrivalDialogs();
    Press("buttonRoriz/button");
  }
  static RorizRoom& Room() {
    for (const auto& root : engine::SceneWorld::Current().roots) {
      if (auto* const room = root->GetInChildren<RorizRoom>()) return *room;
    }
    throw engine::InvalidOperation("No room is shown.");
  }
  uint32_t TutorialStep(uint32_t id) {
    const auto& tutorials = Stored().functional_tutorial().list();
    return tutorials.contains(id) ? tutorials.at(id).step() : 0;
  }
  // Taps the target of the tutorial; without one, turns the page.
  void FollowTutorialUntil(const std::function<bool()>& isDone) {
    for (int taps = 0; !isDone(); ++taps) {
      ASSERT_LT(taps, 150) << "the tutorial is stuck";
      const auto controls = support::Controls(scene::Window::Instance().Object());
      engine::SceneObject* target = nullptr;
      for (const char* name : {"closeButton", "background", "screenTrigger"}) {
        for (auto* const control : controls) {
          if (control->Name() == name && support::FindTouchablePoint(*control)) target = control;
        }
      }
      if (target) support::Press(*target);
      Settle();
    }
  }
  uint32_t PlacedAt(uint32_t slot) {
    const auto& placed = Stored().roriz_item_area().list();
    return placed.contains(1 << 16 | slot) ? placed.at(1 << 16 | slot).item_id() : 0;
  }
};

TEST_F(HousingJourney, SummonItemIsPlacedAfterRefusedRequest) {
  EnterRoom();
  Press("summonItemButton");
  RefuseNext("/roriz/item/set");
  for (const char* button : {"place207/button", "Cell0/button", "buttonSet", "positiveButton"}) Press(button);
  EXPECT_EQ(Room().GetSummonItem(207), nullptr);

  for (const char* button : {"place207/button", "Cell0/button", "buttonSet"}) Press(button);
  WaitUntil([] { return Room().GetSummonItem(207) != nullptr; });
  EXPECT_EQ(PlacedAt(207), 36012u);
}

TEST_F(HousingJourney, ConflictingItemIsRemovedWithVisitors) {
  EnterRoom();
  Press("summonItemButton");
  for (const char* button : {"place202/button", "Cell0/button", "buttonSet"}) Press(button);
  EXPECT_TRUE(Shows("its guests will thank you and go home"));
  Press("positiveButton");
  WaitUntil([] { return Room().GetSummonItem(401) == nullptr; });
  EXPECT_EQ(PlacedAt(401), 0u);
}

TEST_F(HousingJourney, WallItemIsRemovableButWallpaperIsNot) {
  EnterRoom();
  Press("interiorButton");
  for (const char* button : {"place0/button", "Cell1/button"}) Press(button);
  EXPECT_TRUE(Shows("can't do without"));
  for (const char* button : {"positiveButton", "place14/button", "Cell1/button", "positiveButton"}) Press(button);
  WaitUntil([] { return Room().GetInterior(RorizInteriorAreaType::WallMedium_3) == nullptr; });
  EXPECT_EQ(Requests("/roriz/furniture/set"), 1);
  EXPECT_EQ(Stored().roriz_furniture_setting().list().at(1).wall_medium_item_id_3(), 0u);
}

TEST_F(HousingJourney, VisitorArrivesAndLeavesGift) {
  Stored().clear_roriz_visitor();
  Stored().clear_roriz_item_area();
  ChangePlayer(R"(roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 ap: 1 next_lottery_at: "65000000" } } }
                  roriz_item_area { list { key: 65637 value { room_number: 1 roriz_item_area_id: 101 item_id: 36001 } } })");
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("buttonNext");
  EXPECT_TRUE(Shows("Your light has gone out"));
  Press("negativeButton");

  RefuseNext("/roriz/item/receive");
  for (const char* button : {"receiveThanks", "positiveButton", "receiveThanks", "buttonOk"}) Press(button);
  EXPECT_EQ(Stored().player().roriz_coin(), 2060u);
  for (const char* button : {"buttonRoriz/button", "buttonCharacterBook/button", "Cell0/button", "buttonReceive"})
    Press(button);
  EXPECT_EQ(Stored().roriz_visitor().list().begin()->second.received_visitor_point_seq(), 1u);
}

TEST_F(HousingJourney, BurntOutLightIsAskedAboutOnce) {
  ChangePlayer(
      R"(roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 ap: 0 next_lottery_at: "65000000" } } })");
  int questions = 0;
  player.sees = [&](const journey::Sight&) { questions += Shows("Your light has gone out"); };
  Open("field_normal");
  player.CloseArrivalDialogs();
  scene::Transition::Jump("mission");
  Settle();
  Press("buttonHome");
  player.CloseArrivalDialogs();
  EXPECT_EQ(questions, 1);
}

TEST_F(HousingJourney, NewLightCanBeBoughtOnceAllAreUsedUp) {
  for (const uint32_t light : {34001, 34002}) Stored().mutable_item()->mutable_list()->erase(light);
  ChangePlayer(
      R"(roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 ap: 0 next_lottery_at: "65000000" } } })");
  Open("field_normal");
  for (const char* button : {"closeButton", "closeButton"}) Press(button);
  EXPECT_TRUE(Shows("Your light has gone out"));
  for (const char* button : {"positiveButton", "Cell0/buttonPurchase", "buttonBuy", "positiveButton"}) Press(button);
  EXPECT_TRUE(Shows("Bought: Beeswax candle"));
  for (const char* button : {"positiveButton", "closeButton", "Cell0/button", "buttonSet"}) Press(button);
  EXPECT_EQ(Stored().roriz_ap().list().at(1).ap(), 30u);
}

// The light has burnt for a night: guests have come and gone, and others have come.
TEST_F(HousingJourney, MorningHasOneIntroductionAndOneQuestion) {
  Stored().clear_roriz_visitor();
  for (auto& [key, place] : *Stored().mutable_roriz_item_area()->mutable_list())
    place.set_lineup_return_at1("65000000"), place.set_lineup_return_at2("65000000");
  ChangePlayer(
      R"(roriz_ap { list { key: 1 value { room_number: 1 item_id: 34002 ap: 84 next_lottery_at: "65000000" } } })");
  Open("field_normal");
  for (const char* button : {"closeButton", "closeButton", "buttonNext"}) Press(button);
  EXPECT_TRUE(Shows("Thanks from your guests"));
  Press("closeButton");
  EXPECT_FALSE(Shows("Your light has gone out"));
  const auto guests = std::ranges::count_if(Stored().roriz_item_area().list(), [](const auto& place) {
    return place.second.roriz_visitor_lineup_id_1() != 0;
  });
  EXPECT_GT(guests, 2);

  scene::Transition::Jump("field_normal");
  Settle();
  if (journey::FindTouchable("buttonSkip")) Press("buttonSkip");
  EXPECT_TRUE(Shows("Your light has gone out"));
}

// They came while the machine's clock was a year ahead.
TEST_F(HousingJourney, GuestsStayNoLongerOnceTheClockIsRightAgain) {
  constexpr int kDay = 24 * 3600;
  auto& guests = Stored().mutable_roriz_item_area()->mutable_list()->at(65740);
  guests.set_roriz_visitor_lineup_id_1(1);
  guests.set_lineup_return_at1(app::AppDateTime::GetUtcHexTextByBackSeconds(-365 * kDay));
  EnterRoom();
  EXPECT_LT(Stored().roriz_item_area().list().at(65740).lineup_return_at1(),
            app::AppDateTime::GetUtcHexTextByBackSeconds(-2 * kDay));
}

// Objects that remain at the end would be logged as errors.
TEST_F(HousingJourney, ClientCanCloseDuringIntroduction) {
  Stored().clear_roriz_visitor();
  Stored().clear_roriz_item_area();
  ChangePlayer(R"(roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 ap: 1 next_lottery_at: "65000000" } } }
                  roriz_item_area { list { key: 65637 value { room_number: 1 roriz_item_area_id: 101 item_id: 36001 } } })");
  Open("field_normal");
  player.CloseArrivalDialogs();
  WaitUntil([] { return journey::FindTouchable("buttonNext") != nullptr; });
}

// A newer server may have items and places that this client doesn't know.
TEST_F(HousingJourney, UnknownItemsAreLeftOut) {
  const support::ExpectedError furniture("Not Found RorizFurnitureMaster! ID:99999"), slot("The room has no slot 999");
  Stored().mutable_roriz_furniture_setting()->mutable_list()->at(1).set_wall_medium_item_id_3(99999);
  ChangePlayer(
      "roriz_item_area { list { key: 66535 value { room_number: 1 roriz_item_area_id: 999 item_id: 36001 } } }");
  EnterRoom();
  EXPECT_EQ(Room().GetInterior(RorizInteriorAreaType::WallMedium_3), nullptr);
  EXPECT_NE(Room().GetInterior(RorizInteriorAreaType::WallPaper), nullptr);
  EXPECT_NE(Room().GetSummonItem(203), nullptr);
  Press("buttonBackHome");
}

TEST_F(HousingJourney, VisitorsShowAfterCancelledArrival) {
  Stored().clear_roriz_visitor();
  Stored().clear_roriz_item_area();
  Stored().mutable_player()->set_opened_at(app::AppDateTime::GetUtcHexTextByBackSeconds(3 * 24 * 3600));
  ChangePlayer(R"(roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 ap: 1 next_lottery_at: "65000000" } } }
                  roriz_item_area { list { key: 65637 value { room_number: 1 roriz_item_area_id: 101 item_id: 36001 } } })");
  Open("field_normal");
  RefuseNext("/loginbonus/receive");  // the refusal cancels the rest of the arrival
  for (const char* button : {"closeButton", "positiveButton"}) Press(button);
  EXPECT_TRUE(Room().GetSummonItem(101)->IsExistsCharaAny());
  Press("receiveThanks");
}

TEST_F(HousingJourney, GiftButtonStaysClearOfMenus) {
  auto& places = *Stored().mutable_roriz_item_area()->mutable_list();
  auto byTheWall = places.at(65740);  // its visitor stands behind menus at the right
  byTheWall.set_roriz_visitor_lineup_id_1(1);
  byTheWall.set_lineup_return_at1(app::AppDateTime::GetUtcHexTextByBackSeconds(-24 * 3600));
  places.clear();
  places[65740] = byTheWall;
  Open("field_normal");
  player.CloseArrivalDialogs();
  auto& gift = engine::simulation::FindVisible("receiveThanks");
  const glm::vec2 middle = gift.Transform().Position();
  EXPECT_LT(glm::distance(engine::simulation::TouchablePoint(gift), middle), 1);
}

TEST_F(HousingJourney, NewLightBrightensRoom) {
  ChangePlayer("roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 } } }");
  EnterRoom();
  const float dark = engine::SceneLighting().sun->intensity;
  for (const char* button : {"buttonSetItem", "Cell0/button", "buttonSet"}) Press(button);
  WaitUntil([dark] { return engine::SceneLighting().sun->intensity > dark + 0.5f; });
  EXPECT_EQ(Stored().roriz_ap().list().at(1).ap(), 30u);
}

TEST_F(HousingJourney, LikeOfOtherPlayerBrightensRoom) {
  ChangePlayer("roriz_ap { list { key: 1 value { room_number: 1 item_id: 34001 } } }");
  EnterRoom();
  const float dark = engine::SceneLighting().sun->intensity;
  (*Stored().mutable_roriz_ap()->mutable_list())[1].set_ap(5);
  WaitUntil([dark] { return engine::SceneLighting().sun->intensity > dark + 0.5f; });
}

TEST_F(HousingJourney, JoystickMovesPlayer) {
  EnterRoom();
  const engine::Transform& walker = Room().Player().Transform();
  const float x = walker.Position().x;
  const glm::vec2 stick = support::TouchablePoint(support::FindVisible("joystick"));
  support::Drag(stick, stick - glm::vec2(300, 0));
  EXPECT_LT(walker.Position().x, x);
}

TEST_F(HousingJourney, TappedVisitorSpeaks) {
  EnterRoom();
  const glm::vec3 guest = Room().GetSummonItem(203)->Object().Transform().Position() + glm::vec3(0, 1, 0);
  support::PressAt(engine::Camera::Main()->WorldToScreen(guest));
  WaitUntil([] { return Shows("One more chapter") || Shows("by colour"); });
}

TEST_F(HousingJourney, BurningLightSchedulesNotifications) {
  ChangePlayer("setting { push_all: 1 push_roriz_ap_shortage: 1 }");
  EnterRoom();
  const auto& scheduled = services.notifications->scheduled;
  ASSERT_EQ(scheduled.size(), 2u);
  const auto gap = scheduled.rbegin()->second.notification.fireTime - scheduled.begin()->second.notification.fireTime;
  EXPECT_EQ(std::lround(gap.TotalMinutes()), 120);
}

TEST_F(HousingJourney, WalkingPlaysFootsteps) {
  struct Steps : engine::Component, engine::AnimationEventHandler {
    void OnAnimationEvent(const engine::AnimationEvent& event) override { count += event.name == "RunFootStep"; }
    int count = 0;
  };
  EnterRoom();
  const auto& steps = Room().Player().Add<Steps>();
  auto& stick = support::FindVisible("joystick");
  engine::PointerEvent touch{.position = support::TouchablePoint(stick) - glm::vec2(300, 0)};
  stick.Get<FieldJoystick>()->OnPointerDown(touch);
  WaitUntil([&] { return steps.count >= 2; });
}

TEST_F(HousingJourney, CameraButtonHidesMenus) {
  EnterRoom();
  Press("buttonCamera/button");
  EXPECT_FALSE(Shows("For guests"));
  scene::BackKeyEvent::Press();
  WaitForText("For guests");
}

TEST_F(HousingJourney, SeveralItemsAreBoughtAfterRefusedRequest) {
  EnterRoom();
  Press("shopButton");
  EXPECT_EQ(std::ranges::count(Texts(), "3,050"), 2) << "the shop counts red orbs as the header does";
  RefuseNext("/shop/buy");
  for (const char* button : {"Cell0/buttonPurchase", "buttonBuy", "positiveButton"}) Press(button);
  EXPECT_FALSE(Shows("Bought:"));
  for (const char* button :
       {"positiveButton", "Cell0/buttonPurchase", "buttonToIncrease", "buttonBuy", "positiveButton"})
    Press(button);
  EXPECT_TRUE(Shows("Bought: Beeswax candle"));
  EXPECT_EQ(Stored().item().list().at(34001).quantity(), 6u);
  EXPECT_EQ(Stored().player().roriz_coin(), 1920u);
}

TEST_F(HousingJourney, PurchaseChecksPriceAndSalePeriod) {
  ChangePlayer("player { roriz_coin: 90 }");
  EnterRoom();
  pmaster::ShopItem candle = *master::Find<pmaster::ShopItem>(590001);
  candle.set_close_date(app::AppDateTime::GetUtcHexTextByBackSeconds(-3600));
  support::AddMasterRows("shop_item { " + candle.ShortDebugString() + " }");
  Press("shopButton");
  const auto ask = [this] {
    Press("Cell0/buttonPurchase");
    Press("buttonBuy");
  };
  Press("Cell0/buttonPurchase");
  PressBackKey();
  ask();
  PressBackKey();
  ask();
  PressTwice("positiveButton");
  EXPECT_TRUE(Shows("Bought: Beeswax candle"));
  EXPECT_EQ(Stored().player().roriz_coin(), 50u);
  Press("positiveButton");

  ask();
  ChangePlayer("player { roriz_coin: 10 }");  // another device has spent the coins
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  Press("positiveButton");
  EXPECT_TRUE(Shows("enough room coins"));
  PressBackKey();

  ChangePlayer("player { roriz_coin: 90 }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  ask();
  world.SetUnixNow(world.UnixNow() + 2 * 3600);
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  Press("positiveButton");
  EXPECT_TRUE(Shows("no longer on sale"));
  EXPECT_EQ(Requests("/shop/buy"), 1);
}

TEST_F(HousingJourney, VisitedRoomIsLikedOnce) {
  EnterRoom();
  Press("buttonLikeList/button");
  Press("Cell0/buttonJumpOtherRoom");
  WaitUntil([] { return Scene() == "roriz_other" && Shows("Thessaly"); });
  RefuseNext("/roriz/player/good");
  for (const char* button : {"buttonGood", "positiveButton", "positiveButton", "buttonGood", "positiveButton"})
    Press(button);
  EXPECT_THAT(Texts(), Contains("97"));
  EXPECT_FALSE(support::FindVisible("buttonGood").Get<engine::Button>()->IsInteractable());
  EXPECT_EQ(Stored().roriz_good_history().list().size(), 1u);
}

TEST_F(HousingJourney, OldLikesAreForgotten) {
  LogIn();
  for (uint64_t id = 1; id <= 60; ++id)
    (*Stored().mutable_roriz_good_history()->mutable_list())[id].set_good_at("65a00000");
  Await(net::RorizApi::PlayerGoodAsync(sample::kFenwick));
  const auto& likes = Stored().roriz_good_history().list();
  EXPECT_EQ(likes.size(), 50u);
  EXPECT_TRUE(std::ranges::any_of(likes, [](const auto& like) { return like.second.good_player_id() != 0; }));
}

TEST_F(HousingJourney, RefusedVisitReturnsHome) {
  EnterRoom();
  RefuseNext("/roriz/player/recommend");
  VisitRoom(0);
  Press("positiveButton");
  WaitUntil([] { return Scene() == "field_normal"; });
  Press("buttonBackHome");
}

TEST_F(HousingJourney, TutorialRunsToItsReward) {
  Stored().mutable_functional_tutorial()->mutable_list()->erase(11);
  Stored().clear_roriz_item_area();
  ChangePlayer("roriz_ap { list { key: 1 value { room_number: 1 } } }");
  Open("field_normal");
  player.CloseArrivalDialogs();
  FollowTutorialUntil([this] { return TutorialStep(11) == 6; });
  const uint32_t orbs = Stored().currency().red_orb();
  FollowTutorialUntil([this] { return TutorialStep(11) == 7; });
  EXPECT_EQ(Stored().currency().red_orb(), orbs + 20);
  EXPECT_EQ(PlacedAt(101), 36001u);
  EXPECT_EQ(Stored().roriz_ap().list().at(1).item_id(), 34001u);
  EXPECT_EQ(Stored().player().roriz_coin(), 2060u) << "the first guest's thanks";
  EXPECT_EQ(Requests("/roriz/player/recommend"), 1);
}

TEST_F(HousingJourney, TutorialContinuesThoughALightBurns) {
  Stored().mutable_functional_tutorial()->mutable_list()->erase(11);
  Stored().clear_roriz_item_area();
  ASSERT_NE(Stored().roriz_ap().list().at(1).ap(), 0u);
  Open("field_normal");
  player.CloseArrivalDialogs();
  FollowTutorialUntil([this] { return TutorialStep(11) == 6; });
}

TEST_F(HousingJourney, ImportantMissionsAreIntroducedOnArrival) {
  constexpr uint32_t kId = proto::FunctionalTutorialID::ImportantMission;
  Stored().mutable_functional_tutorial()->mutable_list()->erase(kId);
  Open("field_normal");
  player.CloseArrivalDialogs();
  FollowTutorialUntil([] { return Shows("Look at it"); });
  FollowTutorialUntil([] { return !Shows("Look at it"); });
  EXPECT_NE(TutorialStep(kId), 0u);
  Press("buttonRoriz/button");
}

}  // namespace

}  // namespace home
