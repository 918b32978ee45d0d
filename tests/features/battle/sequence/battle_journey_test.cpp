#include <gmock/gmock.h>

#include "support/battle_entry.h"
#include "support/expected_error.h"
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

TEST_F(BattleJourney, FallsContinuesAndWins) {
  const auto orbs = Stored().currency().red_orb();
  world.Battles().isFrozen = true;
  world.Battles().ForceLoss();
  support::OpenBattle(*this);
  player.Touch("currencyButton");
  EXPECT_TRUE(Battle().supplier.PlayerController()->Deck()->IsAllDead());
  player.Touch("positiveButton");
  WaitUntil([] { return Battle().supplier.PlayerController()->IsDefaultState(); });
  EXPECT_EQ(Stored().currency().red_orb(), orbs - 100);

  world.Battles().ForceWin();
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, FallsAndGivesUp) {
  world.Battles().isFrozen = true;
  world.Battles().ForceLoss();
  support::OpenBattle(*this);
  player.Touch("retireButton");
  player.Touch("positiveButton");
  WaitForScene("field_normal");
  EXPECT_EQ(Stored().battle_member().status(), "close");
  EXPECT_EQ(Requests("/battle/clear"), 0);
}

TEST_F(BattleJourney, IsCutOffResumesAndWins) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  world.Battles().HangUp(Stored().player().id());
  Await(engine::FirstOf(RaiseEvent::ObserveEventWithCode(EvCode::MidwayStart)));
  EXPECT_EQ(Battle().field.Status(), BattleStatus::Battle);

  // Again, and this time the client misses the wave's end.
  world.Battles().WinWave();
  WaitUntil([] { return Battle().field.Status() == BattleStatus::BattleEndWait; });
  world.Battles().HangUp(Stored().player().id());
  WaitForWave(2);
  EXPECT_EQ(Battle().Enemies().size(), world.Battles().LastFight()->Team(false).size());

  world.Battles().ForceWin();
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, ASecondPlayerJoinsAndSharesTheVictory) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  const size_t before = Battle().Allies().size();
  world.Battles().AddGuest();
  WaitUntil(
      [&] { return Battle().Allies().size() > before && Battle().Allies().back()->ActiveCharacter().IsVisible(); });

  world.Battles().isFrozen = false;
  PlayAutomatically();
  WaitForWave(2);
  world.Battles().ForceWin();
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, WhoJoinsMidwayActsOnlyOnceTheServerSaysSo) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, support::kBossStage, [](auto& args) { args.player.isMidwayJoin = true; });
  EXPECT_FALSE(Battle().input.IsEnabledMenu());
  WaitUntil([] { return Battle().input.IsEnabled(); });
  for (const auto& enemy : Battle().Enemies()) EXPECT_TRUE(enemy->ActiveCharacter().IsVisible());
  world.Battles().WinWave();
  WaitForWave(2);
}

TEST_F(BattleJourney, EventsThatMakeNoSenseAreSkipped) {
  auto& battles = world.Battles();
  battles.isFrozen = true;
  const support::ExpectedError noOwner("Owner character not found"), noSkill("Skill not found"),
      notMine("Is not player id:1011");
  battles.Script(0.1f, EvCode::SkillInvoke, messages::SkillInvokeResponse{.id = 77, .skillUnits = {}});
  battles.Script(0.1f, EvCode::SkillActivate, messages::SkillActivateResponse{.id = 1, .targetId = 1, .skillId = 9});
  battles.Script(0.1f, EvCode::SkillCool, messages::SkillCoolResponse{.id = 1011});
  battles.Script(0.1f, EvCode::BattleWaveEnd, messages::NextWaveReponse{1, {}});
  battles.Script(0.1f, EvCode::BattleWaveEnd, messages::NextWaveReponse{9, {}});
  support::OpenBattle(*this);
  WaitForWave(1);
  player.Wait(1);
  EXPECT_EQ(Battle().field.Status(), BattleStatus::Battle);
  battles.WinWave();
  WaitForWave(2);
}

}  // namespace
}  // namespace battle
