#include <gmock/gmock.h>

#include "engine/scene/build.h"
#include "features/common/header/status/device_status.h"
#include "features/social/chat/simple_chat.h"
#include "figures/time/time_manager.h"
#include "support/battle_entry.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct HudJourney : support::JourneyTest {
  void Enter() {
    world.Battles().isFrozen = true;
    Open("field_normal");
    support::OpenBattle(*this, sample::kFirstBattle);
    support::WaitForWave(*this, 1);
  }
  static BattleComposition& Battle() { return engine::Checked(support::RunningBattle())->Parts(); }
  static const Life& OwnHp() { return Battle().supplier.PlayerController()->Data().hp; }

  void Fall() {
    world.Battles().ForceLoss();
    WaitForText("Your deck has fallen");
  }
  void LeaveByTap() {
    player.Touch("tapButton");
    player.WaitUntil([] { return support::RunningBattle() == nullptr; }, "the next scene");
  }
};

TEST_F(HudJourney, AutoModeAndSpeedWinTheBattle) {
  Enter();
  EXPECT_TRUE(engine::Part<common::DeviceStatus>(Battle().uiView, "deviceStatus").IsActiveAndEnabled());
  EXPECT_TRUE(engine::Part<social::SimpleChat>(Battle().uiView, "simpleChat").IsActiveAndEnabled());
  player.Touch("menuButton");
  player.Touch("negativeButton");

  player.Touch("speedButton");
  WaitForText("×1.5");
  EXPECT_EQ(figures::TimeManager::GlobalScale(), 1.5f);
  player.Touch("autoButton");
  WaitUntil([] { return testing::Value(Texts(), Contains("Auto")); });  // not "Semi-auto"

  world.Battles().isFrozen = false;
  WaitForText("Victory");
  WaitUntil([&] { return Requests("/battle/clear") == 1; });
}

TEST_F(HudJourney, MenuButtonGivesUp) {
  Enter();
  player.Touch("menuButton");
  player.Touch("positiveButton");
  WaitForText("Retreat");
  LeaveByTap();
  EXPECT_EQ(Requests("/battle/clear"), 0);
}

TEST_F(HudJourney, FallenDeckContinuesOnceThenGivesUp) {
  Enter();
  Fall();
  player.Touch("currencyButton");
  player.Touch("positiveButton");
  player.WaitUntil([] { return OwnHp().Current() > 0; }, "the revival");
  EXPECT_THAT(Texts(), Not(Contains("Your deck has fallen")));

  Fall();
  player.Touch("retireButton");
  player.Touch("positiveButton");
  LeaveByTap();
}

TEST_F(HudJourney, DefeatClosesByItselfAfterAWhile) {
  world.Battles().continueOffer = 0;
  Enter();
  world.Battles().ForceLoss();
  WaitForText("Defeat");
  player.Wait(3);
  EXPECT_THAT(Texts(), Contains("Defeat"));
  player.WaitUntil([] { return support::RunningBattle() == nullptr; }, "the next scene");
}

TEST_F(HudJourney, ContinueWithoutOrbsShowsTheReason) {
  Stored().mutable_currency()->Clear();
  Enter();
  Fall();
  EXPECT_THAT(Texts(), Contains(HasSubstr("enough orbs")));
}

}  // namespace
}  // namespace battle
