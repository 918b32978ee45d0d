#include <gmock/gmock.h>

#include "support/battle_entry.h"
#include "support/journey_test.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

using realtime::EvCode;
using realtime::RaiseEvent;

struct BattleJourney : support::JourneyTest {
  BattleJourney() { Open("field_normal"); }

  static BattleComposition& Battle() { return engine::Checked(support::RunningBattle())->Parts(); }
  void WaitForWave(int wave) { support::WaitForWave(*this, wave); }
  void WaitForScene(const std::string& name) {
    player.WaitUntil([&] { return Scene() == name; }, name);
  }
  static void PlayAutomatically() {
    RaiseEvent::SendSelf(EvCode::AutoModeInput, static_cast<uint8_t>(AutoMode::FullAutoSwitchOn));
    RaiseEvent::SendAll(EvCode::SpeedInput, static_cast<uint8_t>(HighSpeed::High));
  }

  // Once the screen has caught up with the server's last word.
  void ExpectShownHpToBeTheReferees() {
    WaitUntil([] { return Battle().field.Status() == BattleStatus::Exit && Battle().Enemies().empty(); });
    EXPECT_EQ(support::RunningBattle()->ReserveOperationCount(), 0);
    for (const auto& ally : Battle().Allies())
      EXPECT_EQ(ally->Data().hp.Current(), world.Battles().LastFight()->Find(ally->GetId())->Front().hp);
  }
};

TEST_F(BattleJourney, WinsThreeWavesWithABoss) {
  const uint64_t exp = Stored().job().list().at(1).exp();
  support::OpenBattle(*this);
  WaitForWave(1);
  PlayAutomatically();
  WaitForWave(2);
  WaitForWave(3);
  EXPECT_TRUE(Battle().Enemies().front()->Data().IsBoss());
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
  EXPECT_GT(Stored().job().list().at(1).exp(), exp);
  EXPECT_EQ(Requests("/battle/clear"), 1);
}

}  // namespace
}  // namespace battle
