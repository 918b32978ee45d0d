#include "app/build_information/server_information.h"
#include "features/social/party/grpc_manager.h"
#include "proto/account.pb.h"
#include "realtime/service/protocol.h"
#include "realtime/service/web_socket_link.h"
#include "scene/back_key_event.h"
#include "scene/navigation/transition.h"
#include "support/battle_entry.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

struct ResumeJourney : support::JourneyTest {
  // Returns when the next login asks about the battle.
  void KillTheClient() {
    // The client doesn't leave the room, and only its files remain.
    world.Battles().HangUp(Stored().player().id());
    scene::SoftReset::Exec();
    player.GoOnUntil([] { return std::ranges::count(Texts(), app::Term("Battle/ResumeConfirmation").ToString()) > 0; });
  }
  void KillTheClientInTheSecondWave() {
    LogIn();
    world.Battles().isFrozen = true;
    support::OpenBattle(*this);
    support::WaitForWave(*this, 1);
    world.Battles().WinWave();
    support::WaitForWave(*this, 2);
    KillTheClient();
  }
};

TEST_F(ResumeJourney, KilledClientResumesTheBattleAndIsPaid) {
  KillTheClientInTheSecondWave();
  const auto* const fight = world.Battles().LastFight();
  const uint64_t exp = Stored().job().list().at(1).exp();
  scene::BackKeyEvent::Press();  // only a button gives up the battle
  scene::BackKeyEvent::PressBeside();
  player.Touch("positiveButton");
  support::WaitForWave(*this, 2);
  EXPECT_EQ(world.Battles().LastFight(), fight);

  world.Battles().ForceWin();
  WaitUntil([] { return Scene() == "battle_result"; });
  player.Touch("skipResultButton");
  WaitUntil([] { return Scene() == "field_normal"; });
  EXPECT_GT(Stored().job().list().at(1).exp(), exp);
  EXPECT_EQ(Stored().battle_member().status(), "close");
}

TEST_F(ResumeJourney, ResumedRaidLeavesNobodyInItsParty) {
  using social::party::GrpcManager;
  support::SetTimeOfDay(world, {12, 0, 0});  // raids have hours
  Open("dungeon_gods");
  world.Battles().isFrozen = true;
  for (const char* button : {"Cell0/button", "activeButton"}) player.Touch(button);
  support::WaitForWave(*this, 1);
  KillTheClient();
  player.Touch("positiveButton");
  support::WaitForWave(*this, 1);
  world.Battles().ForceWin();
  player.GoOnUntil([] { return Scene() == "field_lobby"; });
  Settle();
  EXPECT_TRUE(GrpcManager::IsInRoom());
  for (const char* button : {"closeButton", "back"}) Press(button);  // the raid's result is above the lobby
  WaitForScene("field_normal");
  WaitUntil([] { return !GrpcManager::IsInRoom(); });
}

TEST_F(ResumeJourney, GivingUpLeadsHomeWithoutRewards) {
  KillTheClientInTheSecondWave();
  const uint64_t exp = Stored().job().list().at(1).exp();
  player.Touch("negativeButton");
  WaitUntil([] { return Scene() == "field_normal"; });
  EXPECT_EQ(Stored().job().list().at(1).exp(), exp);
  EXPECT_EQ(Stored().battle_member().status(), "close");
}

// The player logs in from a second window.
TEST_F(ResumeJourney, SecondWindowSendsTheFirstToTheTitle) {
  LogIn();
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  support::WaitForWave(*this, 1);

  proto::MultiplayAuthenticate login;
  login.set_player_id(7);
  login.set_session(SessionOf(sample::kMira)());
  const auto other = realtime::LinkOverWebSocket({app::ServerInformation::Instance().CurrentWorld().multiplayAddress});
  other->Send(realtime::protocol::Encode(realtime::protocol::Authenticate{"", "", login.SerializeAsString()}));
  WaitForScene("title");
  WaitForText("You are playing in another window now.");
  EXPECT_EQ(other->State(), realtime::LinkState::Open) << "the older window must not take its place back by itself";

  Press("positiveButton");
  player.GoOnUntil([] { return Shows(app::Term("Battle/ResumeConfirmation")); });
  EXPECT_EQ(other->State(), realtime::LinkState::Closed);
  player.Touch("positiveButton");
  support::WaitForWave(*this, 1);
}

}  // namespace
}  // namespace battle
