/*
 * Plays the tutorial battles in the running client and checks what the player's lessons changed in
 * the referee's fight. Each test opens a plain scene, awaits a battle entry, jumps to the intro
 * scene with its arguments and waits for the battle itself. It then polls, letting the tutorial
 * helper perform whatever the lesson asks. Results are mostly read from the referee's last fight,
 * so a lesson counts only once its effect has arrived there.
 */
#include "features/battle/entry/retry_battle_entry.h"
#include "features/battle/sequence/battle_composition.h"
#include "journey/follow_tutorial.h"
#include "master/look_up.h"
#include "master/queries/presentation.h"
#include "pmaster/stage.pb.h"
#include "scene/args/battle_args.h"
#include "scene/window/window.h"
#include "support/battle_entry.h"
#include "support/journey_test.h"
#include "world/referee/battles.h"
#include "world/referee/fight.h"
#include "world/referee/skill_effects.h"

namespace battle {
namespace {

using master::TutorialStage;

struct BattleTutorial : support::JourneyTest {
  // The task must finish before its arguments are read for the jump. The scene passed in is only
  // the intro, so the wait goes on until the battle scene has replaced it and the window's mask is
  // gone.
  void Enter(const char* scene, const engine::Task<BattleArgsPtr>& entering) {
    Await(entering);
    scene::Transition::Jump(scene, entering.Get());
    WaitUntil([] { return Scene() == "battle" && !scene::Window::Instance().IsMasked(); });
  }
  static const pmaster::Stage& Stage(uint32_t id) { return *master::Find<pmaster::Stage>(id); }

  // Waits for a tutorial, and does what it asks until the player is free.
  void FollowUntilFree() {
    // Without this first wait, the loop below could find no background before the lesson starts
    // and return at once, with nothing done.
    WaitUntil([] { return journey::ShownTutorialPart("background") != nullptr; });
    WaitUntil([] {
      journey::FollowTutorial();
      return !journey::ShownTutorialPart("background");
    });
  }
  // Looks the deck up afresh on each call, so polling lambdas see the current fight. A fight must
  // have begun and must contain the id, as the result is dereferenced unchecked.
  const world::FightingDeck& Deck(int16_t id) { return *world.Battles().LastFight()->Find(id); }
};

TEST_F(BattleTutorial, DemoTeachesSkillsAndSwitching) {
  Open("settings");
  Enter("intro_battle_top", RetryBattleEntryInteractor::EnterDemo(Stage(TutorialStage::DemoId)));
  FollowUntilFree();
  // Front is an index, so 1 means that the second character has taken over. The next line reads
  // that character's skill, whose remaining cooldown shows that it was used.
  EXPECT_EQ(Deck(1).front, 1u);
  EXPECT_GT(Deck(1).Front().skills.at(1).coolLeft, 0);
  EXPECT_GT(Deck(1011).Front().HpRate(), 0.2f) << "its bar must last as long as the lesson";
  WaitUntil([this] { return !Deck(1011).IsAlive() || !Deck(1012).IsAlive(); });
  world.Battles().ForceWin();
  WaitForText(app::Term("Battle/BannerVictory").ToString());
}

// Puts an enemy to sleep on the referee whenever it is idle, then checks that the client no longer
// shows it asleep when its next strike arrives.
TEST_F(BattleTutorial, SleepingEnemyWakesBeforeItMustAttack) {
  Open("settings");
  Enter("intro_battle_top", RetryBattleEntryInteractor::EnterDemo(Stage(TutorialStage::DemoId)));
  constexpr int16_t kEnemy = 1011;
  // Stays empty until the enemy strikes, which is also how the polling loop below knows when to
  // stop.
  std::optional<bool> seemedAsleep;
  const rx::Disposable strikes =
      ObserveBattleEvent<realtime::messages::SkillActivateResponse>(realtime::EvCode::SkillActivate)
          .Subscribe([&](const auto& strike) {
            const auto& field = support::RunningBattle()->Parts().field;
            if (strike->id == kEnemy) seemedAsleep = field.FindDeck(kEnemy)->ActiveCharacter().ailment.IsInactivity();
          });
  WaitUntil([&] {
    journey::FollowTutorial();
    auto& enemy = const_cast<world::FightingDeck&>(Deck(kEnemy));
    // Sleep is inflicted only between actions and only when no ailment is present, so it neither
    // interrupts a skill already reserved nor piles up from poll to poll.
    const bool isIdle = enemy.reservedSkills.empty() && enemy.turn.step == world::Turn::Step::Idle;
    world::Hits hits;
    if (isIdle && enemy.Front().ailments.empty()) world::Inflict(proto::StatusAilment::Sleep, enemy.Front(), hits);
    return seemedAsleep.has_value();
  });
  // An empty optional doesn't equal false, so this needs a strike that was seen as well as an
  // enemy that was awake.
  EXPECT_EQ(seemedAsleep, false);
}

TEST_F(BattleTutorial, TimeLimitPausesDuringTutorials) {
  Open("settings");
  Enter("intro_battle_top", RetryBattleEntryInteractor::EnterDemo(Stage(TutorialStage::DemoId)));
  WaitUntil([this] {
    journey::FollowTutorial();
    return Deck(1).front == 1;
  });
  // The switch to the second character comes from the lesson, so time has passed on the screen by
  // now. Both the referee's count and the client's own must still be at zero.
  EXPECT_EQ(world.Battles().LastFight()->elapsed, 0);
  EXPECT_EQ(engine::Checked(support::RunningBattle())->Parts().field.totalBattleTime.Value(), 0);
}

TEST_F(BattleTutorial, FirstBattleTeachesOneThingInEachWave) {
  world.Battles().isFrozen = true;  // or the target may die as soon as the tutorial ends
  Open("settings");
  ChangePlayer(R"(player { status: "tmp" tutorial_step: 2 })");
  Enter("tutorial_battle_top", RetryBattleEntryInteractor::EnterTutorial(Stage(TutorialStage::Battle1())));
  FollowUntilFree();
  EXPECT_GT(Deck(1).Front().skills.at(3).coolLeft, 0);
  world.Battles().WinWave();
  FollowUntilFree();
  // Waits instead of checking at once, so the chosen target may reach the referee after the
  // tutorial's background has gone.
  WaitUntil([this] { return Deck(1).enemyTarget == 1022; });
  world.Battles().WinWave();
  FollowUntilFree();
  WaitUntil([this] { return Deck(1).autoMode == AutoMode::FullAutoSwitchOn; });
}

TEST_F(BattleTutorial, ThirdBattleTeachesTargets) {
  world.Battles().isFrozen = true;
  Open("settings");
  Enter("tutorial_battle_top", RetryBattleEntryInteractor::EnterTutorial(Stage(TutorialStage::At(3))));
  FollowUntilFree();
  WaitUntil([this] { return Deck(1).enemyTarget == 1012; });
}

}  // namespace
}  // namespace battle
