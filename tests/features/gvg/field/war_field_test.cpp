#include "app/build_information/server_information.h"
#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/camera/camera.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"
#include "engine/simulation/pointer.h"
#include "engine/sound/sound_device.h"
#include "engine/ui/input.h"
#include "engine/ui/text.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/field/map/map_marker.h"
#include "features/gvg/field/player_ai.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/field/rules/stick.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "pmisc/guild.pb.h"
#include "proto/account.pb.h"
#include "realtime/server/web_socket_host.h"
#include "scene/back_key_event.h"
#include "support/journey_test.h"
#include "world/referee/battles.h"
#include "world/war/war_host.h"

namespace gvg {
namespace {

TEST(Stick, DirectionsFollowClockwiseFromUp) {
  const struct {
    double degrees;  // clockwise, 0 is up
    int direction;
  } cases[] = {{0, 0}, {11.2, 0}, {11.3, 1}, {90, 4}, {180, 8}, {270, 12}, {348.7, 15}, {349, 0}};
  for (const auto& c : cases) {
    const double angle = c.degrees * std::numbers::pi / 180;
    EXPECT_EQ(StickDirection(float(std::sin(angle)), float(std::cos(angle))), c.direction) << c.degrees;
  }
}

struct WarFieldJourney : support::JourneyTest {
  WarFieldJourney() {
    world.Wars().botCount = 0;
    ChangePlayer("guild_info { guild_id: 4 guild_member_role: 1 }");  // this guild has bid for the battle field
  }

  void Enter() {
    LogIn();
    scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(1));
    WaitUntil([] { return own().myState == eWarState::War; });
    player.Touch("userInput");  // waits until no dialog covers the field
  }
  static int NearestMill() {
    const auto isMill = [](const auto& entry) { return entry.second->mapObjType == eMapObjType::Lumber; };
    return std::ranges::find_if(own().GetWar()->facilities, isMill)->first;
  }
  static const Facility& OwnFortress() {
    const auto isOwnFortress = [](const auto& entry) {
      return entry.second->mapObjType == eMapObjType::Fortress && entry.second->occupiedTeam == me().team;
    };
    return *std::ranges::find_if(own().GetWar()->facilities, isOwnFortress)->second;
  }
  static engine::SceneObject& OwnFigure() {
    for (const auto& root : engine::SceneWorld::Current().roots)
      if (const auto* const figure = root->GetInChildren<PlayerMove>()) return figure->Object();
    throw engine::Error("The player has no figure.");
  }
  static WarSgl& own() { return WarSgl::Instance(); }
  static const Player& me() { return *own().GetPlayer(); }
};

TEST_F(WarFieldJourney, PlayerWalksByTapAndStickThenLeaves) {
  Enter();
  WaitUntil([&] { return me().isStopped; });
  const Pos home = me().nowPos;
  engine::simulation::PressAt(engine::ScreenRect().Center() + glm::vec2(300, 200));
  WaitUntil([&] { return !me().isStopped; });
  WaitUntil([&] { return me().isStopped; });
  const Pos tapped = me().nowPos;
  EXPECT_GT(tapped.x, home.x);
  EXPECT_GT(tapped.y, home.y);
  EXPECT_EQ(tapped, GetPosFromCellId(GetCellIdFromPos(tapped))) << "in the middle of a cell";

  auto& input = engine::Input::Current();
  const glm::vec2 stick = engine::simulation::TouchablePoint(engine::simulation::FindVisible("stick"));
  input.PointerDown(0, stick - glm::vec2(60, 0));
  WaitUntil([&] { return me().nowPos.x < tapped.x - 30; });
  EXPECT_EQ(me().nowPos.y, tapped.y);
  input.PointerUp(0, stick);
  WaitUntil([&] { return me().isStopped && !me().isVirtualStick; });

  Press("battleFinishButton");
  Press("positiveButton");
  WaitUntil([] { return Scene() != "gvg_field"; });
  EXPECT_FALSE(own().GetWar());
  EXPECT_TRUE(WebuSocketManager::Instance().IsDisconnected());
}

TEST_F(WarFieldJourney, TapOnDistantBuildingLeadsThere) {
  Enter();
  const Pos fortress = GetPosFromCellId(OwnFortress().cellId);
  const auto distance = [&] { return PosUtil::Distance(me().nowPos, fortress); };
  WebuSocketManager::Instance().Send(to_server::FieldTap{fortress - Pos{80, 20}});
  WaitUntil([&] { return distance() < 90 && me().isStopped; });
  player.Wait(1);  // until the camera has followed
  engine::simulation::PressAt(
      engine::Camera::Main()->WorldToScreen(MapUtil::PosToVector3(fortress) + glm::vec3(0, 20, 0)));
  WaitUntil([&] { return distance() < 70; });
}

TEST_F(WarFieldJourney, NewLabelsAreHiddenUntilPlaced) {
  const auto isAstray = [](const InfoPlate* plate) {
    const glm::vec2 place = plate->Object().Transform().Position();
    return plate->Object().IsActiveInHierarchy() && place == engine::ScreenRect().Center();
  };
  LogIn();
  scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(1));
  WaitUntil([&] {
    for (const auto& root : engine::SceneWorld::Current().roots)
      EXPECT_EQ(std::ranges::count_if(root->GetAllInChildren<InfoPlate>(), isAstray), 0);
    return own().myState == eWarState::War;
  });
}

TEST_F(WarFieldJourney, PlayerTakesMillThenBuilds) {
  world.Wars().battleSeconds = 1'000'000;  // the battle lasts until the player is there
  Enter();
  // The first battle ends before the player is in its room, or just after. The next one must work.
  world.Battles().ForceWin();
  world.Wars().Defeat(own().playerNo);
  WaitUntil([] { return me().state == ePlayerState::Dead; });
  WaitUntil([] { return me().state == ePlayerState::Field && Scene() == "gvg_field"; });

  const Facility& mill = *own().GetWar()->GetFacility(NearestMill());
  const Pos place = GetPosFromCellId(mill.cellId);
  WebuSocketManager::Instance().Send(to_server::FieldTap{place - Pos{60, 60}});  // beyond the edge of the screen
  WaitUntil([&] { return PosUtil::Distance(me().nowPos, place) < 90; });

  Press("miniMapButton");
  const auto tapMill = [&] {
    engine::simulation::PressAt(
        engine::Camera::Main()->WorldToScreen(MapUtil::PosToVector3(place) + glm::vec3(0, 20, 0)));
    WaitForText("Attack");
  };
  tapMill();
  PressBackKey();
  EXPECT_FALSE(Shows("Attack"));
  EXPECT_FALSE(Shows(app::Term("Gvg/ReturnGuildTop")));
  tapMill();
  world.Battles().ForceWin();
  Press("actionButton/buttons.0");
  WaitUntil([] { return Scene() == "battle"; });
  WaitUntil([] { return Scene() == "gvg_field"; });
  WaitUntil([&] { return me().state == ePlayerState::Field; });
  EXPECT_EQ(mill.occupiedTeam, me().team);
  EXPECT_EQ(own().myState, eWarState::War);
  Press("closeButton");  // the map is open as before the battle
  player.Touch("userInput");

  Press("buildButtons.1/button");
  EXPECT_THAT(Texts(), testing::Contains(testing::HasSubstr("materials")));
  WaitUntil([] { return own().GetTeam().HasEnoughMaterials(eMapObjType::WatchTower); });
  const size_t before = own().GetWar()->facilities.size();
  Press("buildButtons.1/button");
  EXPECT_TRUE(Shows("You can't build here."));
  scene::BackKeyEvent::Press();
  Settle();
  EXPECT_FALSE(Shows("You can't build here."));
  Press("buildButtons.1/button");
  const glm::vec2 middle = engine::ScreenRect().Center();
  engine::simulation::Drag(middle - glm::vec2(200, 0), middle - glm::vec2(330, 160));  // scrolls away from the mill
  EXPECT_FALSE(Shows("You can't build here."));
  Press("build");
  WaitUntil([&] { return own().GetWar()->facilities.size() > before; });
}

// A second war server that refuses the player with a message, or never answers.
struct ClosedWar : WarFieldJourney, testing::WithParamInterface<std::optional<from_server::CmdError>> {};

TEST_P(ClosedWar, ShowsErrorOnceAndEndsEntry) {
  realtime::WebSocketHost host(0);
  LogIn();
  proto::Etc servers;
  servers.mutable_host()->set_gvg("ws://" + host.Address());
  app::ServerInformation::Instance().SetEtc(servers);
  scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(1));
  std::unique_ptr<realtime::Link> line;
  WaitUntil([&] { return line || (line = host.Accept()); });
  line->Keep();  // or the host hangs up after ten seconds, which pass on a busy machine
  if (GetParam()) line->Send(ToFrame(*GetParam()));

  const auto messages = [] { return std::ranges::count(Texts(), "The connection to the guild war is lost."); };
  WaitUntil([&] { return messages() > 0; });
  player.Wait(3);
  EXPECT_EQ(messages(), 1);
  EXPECT_THAT(Texts(), testing::Not(testing::Contains(testing::HasSubstr("went wrong"))));
  Press("positiveButton");
  WaitUntil([] { return Scene() != "gvg_field"; });
}

INSTANTIATE_TEST_SUITE_P(Servers, ClosedWar,
                         testing::Values(std::nullopt, from_server::CmdError{.isFatal = false},
                                         from_server::CmdError{.isFatal = true}));

TEST_F(WarFieldJourney, AutomaticPlayFightsBeasts) {
  Enter();
  world.Battles().ForceWin();
  OwnFigure().Add<PlayerAI>();
  WaitUntil([] { return Scene() == "battle"; });
  WaitUntil([] { return Scene() == "gvg_field"; });
  const auto& held = own().GetTeam().holdingMaterials;
  EXPECT_GT(held.materialA + held.materialB, 0);
}

TEST_F(WarFieldJourney, MasterOfSideCanSurrender) {
  world.Wars().botCount = 2;  // bots are never masters
  Enter();
  Press("mapButton");
  Press("surrenderButton");
  Press("negativeButton");
  EXPECT_EQ(own().myState, eWarState::War);
  Press("surrenderButton");
  Press("positiveButton");
  WaitUntil([] { return own().resultInfo.has_value(); });
  EXPECT_EQ(own().resultInfo->reason, eWarEndReason::Surrender);
  EXPECT_EQ(own().resultInfo->winner, Opponent(me().team));
}

TEST_F(WarFieldJourney, DeputySurrendersForBotsOnlyAfterAWeek) {
  ChangePlayer("guild_info { guild_id: 4 guild_member_role: 2 }");
  world.Player().Get<pmisc::GuildMember>().set_last_joined_at(
      app::AppDateTime::GetUtcHexText(app::AppDateTime::FromUnixTime(world.UnixNow()).AddDays(-2)));
  Enter();
  EXPECT_FALSE(me().isMaster);
  WebuSocketManager::Instance().Send(to_server::Surrender{});
  player.Wait(1);
  EXPECT_EQ(own().myState, eWarState::War);

  world.Player().Get<pmisc::GuildMember>().clear_last_joined_at();  // she came long ago
  WaitUntil([] { return me().isMaster; });
}

TEST_F(WarFieldJourney, PinIsSharedWithSide) {
  Enter();
  Press("mapButton");
  const glm::vec2 pin = engine::simulation::TouchablePoint(engine::simulation::FindVisible("pinButtons.2"));
  const glm::vec2 map = engine::simulation::FindVisible("markers").Transform().Position();
  engine::simulation::Drag(pin, map);
  WaitUntil([] { return !own().GetTeam().mapPinPos[2].isClear; });
  EXPECT_EQ(own().GetTeam().mapPinPos[2].pinPos, Pos());
  WaitUntil([] { return own().hasNewPins.none(); });  // until the player has seen the pin
  Press("pinButtons.2");
  WaitUntil([] { return own().GetTeam().mapPinPos[2].isClear; });
  Press("closeButton");

  // The map is translucent, and play goes on.
  Press("miniMapButton");
  EXPECT_EQ(own().showMapType, eShowMapType::Translucent);
  engine::simulation::PressAt(engine::ScreenRect().Center() + glm::vec2(200, 100));
  WaitUntil([&] { return !me().isStopped; });
  engine::Input::Current().KeyDown(engine::Key::Back);
  WaitUntil([] { return own().showMapType == eShowMapType::None; });
  EXPECT_THAT(Texts(), testing::Not(testing::Contains(app::Term("Gvg/ReturnGuildTop").ToString())));
}

TEST_F(WarFieldJourney, MapDrawsNamesOverSymbols) {
  Enter();
  Press("mapButton");
  const auto& map = engine::simulation::FindVisible("fullMapCanvasGroup");
  std::vector<bool> isName;  // in the order in which they are drawn
  for (const auto* const marker : map.GetAllInChildren<MapMarker>(engine::SceneObject::Which::ActiveOnly))
    isName.push_back(engine::Part<engine::Text>(*marker, "nameText").Object().IsActive());
  EXPECT_THAT(isName, testing::AllOf(testing::Contains(true), testing::Contains(false)));
  EXPECT_TRUE(std::ranges::is_sorted(isName));
}

TEST_F(WarFieldJourney, PinHeldWhenMapClosesIsDiscarded) {
  Enter();
  Press("mapButton");
  const glm::vec2 pin = engine::simulation::TouchablePoint(engine::simulation::FindVisible("pinButtons.2"));
  const glm::vec2 map = engine::simulation::FindVisible("markers").Transform().Position();
  auto& input = engine::Input::Current();
  input.PointerDown(0, pin);
  input.PointerMove(0, map);
  engine::FrameLoop::Current().Step();
  input.KeyDown(engine::Key::Back);
  WaitUntil([] { return own().showMapType == eShowMapType::None; });
  input.PointerUp(0, map);
  player.Wait(1);
  EXPECT_TRUE(own().GetTeam().mapPinPos[2].isClear);
}

TEST_F(WarFieldJourney, DefeatedPlayerReturnsAfterPenalty) {
  Enter();
  const Pos home = GetPosFromCellId(own().GetWar()->SanctuaryCell(me().team));
  for (const char* defeat : {"first", "second"}) {
    WebuSocketManager::Instance().Send(to_server::FieldTap{home + Pos{60, 60}});
    WaitUntil([&] { return PosUtil::Distance(me().nowPos, home) > 50; });
    world.Wars().Defeat(own().playerNo);
    WaitUntil([] { return me().state == ePlayerState::Dead; });
    EXPECT_THAT(Texts(), testing::Contains("You were defeated"));
    EXPECT_EQ(OwnFigure().Transform().Position(), MapUtil::PosToVector3(home)) << "the return after the " << defeat;
    WaitUntil([] { return me().state == ePlayerState::Field; });
  }
}

TEST_F(WarFieldJourney, OrbsReturnDefeatedPlayerAtOnce) {
  ChangePlayer("currency { red_orb: 7 free_blue_orb: 60 total_orb: 67 }");
  Enter();
  const auto orbs = [this] { return world.Player().Get<proto::StoredData>().currency().red_orb(); };
  world.Wars().Defeat(own().playerNo);
  WaitUntil([] { return me().state == ePlayerState::Dead; });
  Press("orbGradientButton/button");
  WaitUntil([&] { return orbs() == 2; });
  // The remaining orbs are updated.
  WaitUntil([] { return app::StoredContext::Instance().Get<proto::Currency>()->red_orb() == 2; });
  WaitUntil([] { return me().state == ePlayerState::Field; });
  EXPECT_EQ(me().Hp(), me().MaxHp());

  world.Wars().Defeat(own().playerNo);
  WaitUntil([] { return me().state == ePlayerState::Dead; });
  WaitForText("2</color>/5");  // too few, as blue orbs don't count
}

TEST_F(WarFieldJourney, QuestionsCloseWhenWarEnds) {
  Enter();
  Press("mapButton");
  Press("surrenderButton");
  const std::string surrender = app::Term("Gvg/DialogConfirmSurrender"), leave = app::Term("Gvg/ReturnGuildTop");
  WaitForText(surrender);
  world.Wars().End(eWarEndReason::TimeUp, me().team);
  WaitForText("Victory");
  EXPECT_FALSE(Shows(surrender));
  Press("battleFinishButton");
  WaitUntil([] { return Scene() != "gvg_field"; });

  scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(1));
  WaitUntil([] { return own().myState == eWarState::War; });
  player.Touch("userInput");
  engine::Input::Current().KeyDown(engine::Key::Back);
  WaitForText(leave);
  world.Wars().End(eWarEndReason::TimeUp, me().team);
  WaitForText("Victory");
  EXPECT_FALSE(Shows(leave));
}

TEST_F(WarFieldJourney, StepsAndAlarmEndWithWar) {
  const auto isHeard = [](std::string_view cue) {
    return std::ranges::count(engine::SoundDevice::Current().Voices(), cue,
                              [](const engine::Voice& voice) { return voice.cue->name; }) > 0;
  };
  Enter();
  const Pos fortress = GetPosFromCellId(OwnFortress().cellId);
  WebuSocketManager::Instance().Send(to_server::FieldTap{fortress - Pos{80, 20}});
  WaitUntil([&] { return PosUtil::Distance(me().nowPos, fortress) < 90 && me().isStopped; });
  const_cast<Facility&>(OwnFortress()).hp = 1;
  WaitUntil([&] { return isHeard("se_gvg_danger"); });
  engine::simulation::PressAt(engine::ScreenRect().Center() - glm::vec2(300, 200));
  WaitUntil([&] { return isHeard("se_gvg_walk"); });
  const auto& figure = OwnFigure();
  const auto isWalking = [&] { return figure.GetInChildren<engine::Animator>()->Float("Run") != 0; };
  WaitUntil(isWalking);

  world.Wars().End(eWarEndReason::TimeUp, me().team);
  WaitUntil([] { return own().resultInfo.has_value(); });
  player.Wait(1);
  EXPECT_FALSE(isHeard("se_gvg_danger"));
  EXPECT_FALSE(isHeard("se_gvg_walk"));
  EXPECT_FALSE(isWalking());
}

TEST_F(WarFieldJourney, ResultShowsWinnerAndReason) {
  Enter();
  world.Wars().Defeat(own().playerNo);
  WaitUntil([] { return me().state == ePlayerState::Dead; });
  world.Wars().End(eWarEndReason::BreakFortress, Opponent(me().team));
  WaitUntil([] { return own().resultInfo.has_value(); });
  WaitUntil([] { return std::ranges::count(Texts(), "Defeat") == 1; });
  EXPECT_THAT(Texts(), testing::Contains("Your fortress has fallen."));
  EXPECT_THAT(Texts(), testing::Not(testing::Contains("You were defeated")));
  Press("timelineButton");
  EXPECT_THAT(Texts(), testing::Contains("Nothing was recorded."));
  Press("closeButton");
  Press("battleFinishButton");
  WaitUntil([] { return Scene() != "gvg_field"; });
}

}  // namespace
}  // namespace gvg
