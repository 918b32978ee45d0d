#include "engine/checked.h"
#include "engine/random/random.h"
#include "engine/scene/build.h"
#include "features/battle/characters/character_stage.h"
#include "features/battle/characters/enemy_battle_character_controller.h"
#include "features/battle/characters/presentation/character_status_binder.h"
#include "features/battle/characters/skill_target.h"
#include "features/battle/flow/routine/skill_invoker.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/sub_status/sub_status_enemy_view.h"
#include "features/battle/sample_field.h"
#include "features/battle/stage/hits/boss_hate_target_presenter.h"
#include "figures/actions/command_provider.h"
#include "figures/presets/battle_settings.h"
#include "ui/layout_components.h"

namespace battle {
namespace {

using enum CharacterState;
using realtime::messages::OperationType;
using realtime::messages::SkillUnit;
using testing::ElementsAre;

class BattleCharacter : public CharacterStage {
 protected:
  static bool IsStaggering(const BattleCharacterController& one) {
    return one.IsState(Damage1) || one.IsState(Damage2);
  }

  static SkillUnit UnitOn(std::vector<std::pair<int16_t, OperationType>> hits) {
    SkillUnit unit;
    for (const auto& [id, type] : hits) {
      auto& hit = unit.hitEffects.emplace_back();
      hit.targetId = id;
      hit.type = type;
    }
    return unit;
  }

  static std::vector<int> IdsOf(const std::vector<figures::TargetCharacter>& targets) {
    std::vector<int> ids;
    for (const auto& target : targets) ids.push_back(target.id);
    return ids;
  }
};

TEST_F(BattleCharacter, HeavyHitStaggersTheActiveCharacter) {
  auto& player = Player();
  const auto labels = Collect(player.events.damageLabel.Observe());
  const auto reserveLabels = Collect(player.events.reserveDamageLabel.Observe());

  player.OnDamageHp(1, 900, false, 0, false);
  player.OnDamageHp(0, 299, false, -20, false);
  EXPECT_FALSE(IsStaggering(player));
  player.OnDamageHp(0, 300, true, 35, false);
  EXPECT_TRUE(IsStaggering(player));

  EXPECT_THAT(*labels, ElementsAre(DamageLabel{DamageLabel::Type::DamageHpResist, false, 299, -20, true},
                                   DamageLabel{DamageLabel::Type::DamageHpWeak, true, 300, 35, true}));
  EXPECT_THAT(*reserveLabels, ElementsAre(testing::Key(1)));
  Wait(2);
  EXPECT_TRUE(player.IsState(Idle));
  EXPECT_THAT(player.ModelParent().Transform().Position(), IsAbout(glm::vec3(0)));
}

TEST_F(BattleCharacter, HiddenCharacterShowsNoLabels) {
  auto& enemy = Enemy();
  const auto labels = Collect(enemy.events.damageLabel.Observe());
  enemy.HideModel(ModelHideType::SkillSelf);
  enemy.OnHealHp(0, 1, false);
  enemy.HideModel(ModelHideType::Move);
  enemy.OnHealHp(0, 2, false);
  enemy.ShowModel(ModelHideType::SkillSelf);
  EXPECT_FALSE(enemy.ActiveCharacter().IsVisible());
  enemy.ShowModel(ModelHideType::Move);
  enemy.OnHealHp(0, 3, true);
  EXPECT_THAT(*labels, ElementsAre(DamageLabel{.type = DamageLabel::Type::HealHp, .value = 1},
                                   DamageLabel{.type = DamageLabel::Type::HealHp, .value = 3, .isEmphasize = true}));
}

TEST_F(BattleCharacter, RevivedAllyStandsUp) {
  auto& player = Player();
  SetHp(player.Data(), 0);
  player.OnDeadStart(0);
  player.OnCastCancel();
  EXPECT_FALSE(player.IsCharacterStateCompleted());
  Wait(3);
  EXPECT_TRUE(player.IsCharacterStateCompleted());
  EXPECT_TRUE(player.ActiveCharacter().IsVisible());

  SetHp(player.Data(), 500);
  player.OnRevive(0);
  EXPECT_TRUE(player.IsState(WakeUp));
  Wait(3);
  EXPECT_TRUE(player.IsState(Idle));
}

TEST_F(BattleCharacter, DeadEnemyDropsItsBoxesOnceAndDisappears) {
  auto& enemy = Enemy();
  const auto drops = Collect(enemy.events.dropItems.Observe());
  enemy.ReserveDropReawrd({1});
  enemy.ReserveDropReawrd({4, 2});
  SetHp(enemy.Data(), 0);
  enemy.OnDeadStart(0);
  EXPECT_TRUE(enemy.ActiveCharacter().IsVisible());
  Wait(3);
  EXPECT_FALSE(enemy.ActiveCharacter().IsVisible());

  SetHp(enemy.Data(), 1);
  enemy.OnRevive(0);
  EXPECT_TRUE(enemy.ActiveCharacter().IsVisible());
  EXPECT_TRUE(enemy.IsState(Idle));

  enemy.OnDeadStart(0);
  enemy.OnRevive(0);  // while it is falling
  Wait(3);
  EXPECT_TRUE(enemy.ActiveCharacter().IsVisible());
  EXPECT_THAT(*drops,
              ElementsAre(ElementsAre(BoxColor::Bronze, BoxColor::Rainbow, BoxColor::Silver), testing::IsEmpty()));
}

TEST_F(BattleCharacter, EntranceEndsInIdle) {
  auto& boss = dynamic_cast<EnemyBattleCharacterController&>(Enemy());
  std::string calls;
  const auto entrance = boss.OnAppear([&](const auto&) { calls += "start "; }, [&] { calls += "end"; }, true);
  EXPECT_TRUE(boss.IsState(Appear01));
  Wait(6);
  EXPECT_TRUE(entrance.IsDone() && boss.IsState(Idle));
  EXPECT_EQ(calls, "start end");
}

TEST_F(BattleCharacter, SwitchHidesTheCharacterDespiteAnInterruptedExit) {
  auto& player = Player();
  auto &first = player.GetCharacter(0), &second = player.GetCharacter(1);
  EXPECT_THROW(player.Switch(2), engine::ArgumentError);
  EXPECT_FALSE(second.IsVisible());

  player.Switch(1);
  EXPECT_TRUE(first.IsVisible() && first.IsState(SwitchExit) && second.IsVisible() && second.IsState(SwitchEntry));
  Wait(3);
  EXPECT_TRUE(!first.IsVisible() && second.IsState(Idle));

  SetHp(second.Data(), 0);
  player.Switch(0);
  EXPECT_TRUE(second.IsState(SwitchDownExit));
  SetHp(second.Data(), 10);
  player.OnRevive(1);
  Wait(3);
  EXPECT_TRUE(first.IsVisible() && !second.IsVisible());
  EXPECT_EQ(player.Deck()->activeIndex.Value(), 0);
}

TEST_F(BattleCharacter, DashesToItsTargetAndJumpsBack) {
  auto& player = Player();
  const glm::vec3 spot(2, 0, 6);
  int reports = 0;
  player.OnDash();
  const auto dash = player.DashAttackToTarget(spot, [&] { ++reports; }, 0.2f);
  Wait(2);
  EXPECT_TRUE(dash.IsDone() && player.IsState(Idle));
  EXPECT_THAT(player.CharacterTransform().Transform().Position(), IsAbout(spot));
  EXPECT_THAT(player.Direction().GetDirection(), IsAbout(glm::normalize(spot)));

  player.OnBackStep();
  const auto back = player.BackToTarget(glm::vec3(0), [&] { ++reports; }, 0.3f);
  float height = 0, longestFall = 0;
  for (int frame = 0; frame < 90; ++frame) {
    const float before = player.GetBasePosition().y;
    loop.Step(1. / 30);  // slower than the target frame rate
    height = std::max(height, player.GetBasePosition().y);
    longestFall = std::max(longestFall, before - player.GetBasePosition().y);
  }
  EXPECT_TRUE(back.IsDone() && player.IsState(Idle));
  EXPECT_EQ(player.GetBasePosition(), glm::vec3(0));
  EXPECT_NEAR(height, 0.5f, 0.3f);
  EXPECT_LT(longestFall, 0.25f);
  EXPECT_EQ(reports, 2);
}

TEST_F(BattleCharacter, WaveMoveIsSmoothAtEachBattleSpeed) {
  engine::SharedRandom() = engine::Random(1);  // a fixed seed, as not every speed would overshoot
  auto& player = Player();
  for (const float speed : {1.f, 2.f}) {
    for (const bool isAirDash : {false, true}) {
      figures::TimeManager::SetGlobalScale(speed);
      const glm::vec3 target = player.GetBasePosition() + glm::vec3(0, 0, 24);
      player.ActiveCharacter().ForceState(isAirDash ? WaveMoveAirDash : CharacterState::Run);
      const auto move = isAirDash ? player.Moving().WaveAirDashMoveTo(target, {}) : player.Moving().WaveMoveTo(target);
      float longestStep = 0, longestWayBack = 0;
      for (int frame = 0; frame < 900 && !move.IsDone(); ++frame) {
        const glm::vec3 before = player.GetBasePosition();
        loop.Step(1. / 15);
        const glm::vec3 step = player.GetBasePosition() - before;
        longestStep = std::max(longestStep, glm::length(step));
        longestWayBack = std::max(longestWayBack, -step.z);
      }
      EXPECT_EQ(player.GetBasePosition(), target) << speed << isAirDash;
      EXPECT_LT(longestStep, 3 * speed) << speed << isAirDash;
      EXPECT_LT(longestWayBack, 0.01f) << speed << isAirDash;
    }
  }
}

TEST_F(BattleCharacter, SkillHitsOnceAndPreventsStaggering) {
  auto& player = Player();
  Enemy();
  const SkillPerformer performer =
      player.PerformSkill(SkillTarget::Create(kFireSkill, {UnitOn({{1001, OperationType::DamageHp}})}, 1, supplier));
  int hits = 0;
  collecting << performer.stateChanged.First().Subscribe([&](auto) { performer.completed(); });  // the skill before it
  performer.execute([&] { ++hits; });
  const auto ends = Collect(performer.stateChanged);
  player.OnDamageHp(0, 900, false, 0, false);
  EXPECT_TRUE(player.IsState(kFireSkill));
  Wait(4);
  EXPECT_EQ(hits, 1);
  EXPECT_EQ(ends->size(), 1u);
}

TEST_F(BattleCharacter, RemovalDuringASkillOnItselfFreesTheCharacter) {
  const std::weak_ptr<BattleCharacterController> ally = Join(2, {.isAllyMember = true}, {}).weak_from_this();
  ally.lock()
      ->PerformSkill(SkillTarget::Create(kFireSkill, {UnitOn({{2, OperationType::DamageHp}})}, 2, supplier))
      .execute([] {});
  ally.lock()->OnDamageHp(0, 1, false, 0, false);
  Wait(0.2);
  EXPECT_TRUE(supplier.Remove(2));
  Wait(2);
  EXPECT_TRUE(ally.expired());
  EXPECT_EQ(supplier.GetLog(2), "id:2, removed:True");
}

TEST_F(BattleCharacter, RemovalDuringASkillShowsTheRemainingHits) {
  Join(2, {.isAllyMember = true}, {});
  auto& enemy = Enemy().Data();
  const std::vector<SkillUnit> units(2, UnitOn({{1001, OperationType::DamageHp}}));
  const auto performer =
      supplier.GetCharacterController(2)->PerformSkill(SkillTarget::Create(kFireSkill, units, 2, supplier));
  SkillData skill;
  skill.hits = {1, 1};
  const auto hits = Collect(SkillInvoker::InvokeAsObservable(skill, units, field, performer));
  const auto deaths = Collect(enemy.hp.ObserveDeath());
  SetHp(enemy, 0);
  EXPECT_THAT(*deaths, testing::IsEmpty());
  supplier.Remove(2);
  EXPECT_EQ(hits->size(), 2u);
  EXPECT_EQ(deaths->size(), 1u);
}

TEST_F(BattleCharacter, SkillTargetsAreFilteredByUnitAndOperation) {
  Player();
  Enemy(1001);
  Enemy(1002);
  constexpr auto kDamage = OperationType::DamageHp, kHeal = OperationType::HealHp, kAny = OperationType::None;
  const auto targets = SkillTarget::Create(
      "", {UnitOn({{1002, kDamage}, {1002, kDamage}, {1009, kDamage}}), UnitOn({{1, kHeal}, {1001, kDamage}})}, 1,
      supplier);

  EXPECT_THAT(IdsOf(targets->UniqueTargets()), ElementsAre(1002, 1, 1001));
  EXPECT_THAT(IdsOf(targets->UniqueEnemyTargets()), ElementsAre(1002, 1001));
  EXPECT_THAT(IdsOf(targets->ExtractTargets(0, kAny, {})), ElementsAre(1002));
  EXPECT_THAT(IdsOf(targets->ExtractTargets(-1, kHeal, {})), ElementsAre(1));
  EXPECT_THAT(IdsOf(targets->ExtractTargets(1, kAny, std::array{kHeal})), ElementsAre(1001));
  EXPECT_THAT(IdsOf(targets->ExtractTargets(5, kAny, {})), ElementsAre(1002, 1, 1001));
}

TEST_F(BattleCharacter, SkillTargetsRegainTheirSpeedAfterTheAction) {
  auto& player = Player();
  auto& enemy = Enemy();
  auto& ally = Join(2, {.isAllyMember = true}, {});
  const auto unit = UnitOn({{1, OperationType::HealHp}, {1001, OperationType::DamageHp}});
  const auto performer = ally.PerformSkill(SkillTarget::Create(kFireSkill, {unit}, 2, supplier));
  performer.execute([] {});
  auto& director = ally.StateMachine().Director();
  auto& action = *engine::Checked(director.Object().Get<figures::CommandProviderSourceComponent>())->CommandProvider();

  action.SetTargetTimeScale(0.5f);
  EXPECT_EQ(enemy.GetTimeScale(), 0.5f);
  player.SetPlayingSkillCutIn(true);
  ASSERT_TRUE(player.IsShowingCutin());
  performer.completed();  // before the action's timeline ends, as when its user dies
  action.SetTargetTimeScale(1);
  EXPECT_EQ(enemy.GetTimeScale(), 1);
}

TEST_F(BattleCharacter, SlowMotionMultipliesTheBattleSpeed) {
  auto& player = Player();
  figures::TimeManager::SetGlobalScale(2);
  player.SlowCharacter(2);
  EXPECT_FLOAT_EQ(player.StateMachine().TimeScale(), 2 * figures::BattleSettings::Settings().slowFactor);
  player.CancelSlowCharacter();
  EXPECT_FLOAT_EQ(player.GetCharacter(1).StateMachine().TimeScale(), 2);

  for (int tenths = 1; tenths < 40; ++tenths) {  // sums of frame times may leave a tiny remainder
    player.SlowCharacter(static_cast<float>(tenths) / 10);
    while (player.IsSlowed()) player.AdvanceSlowTime(1.f / 60);
    EXPECT_EQ(player.GetTimeScale(), 1) << tenths;
  }
}

TEST_F(BattleCharacter, WarOpponentsKeepTheirPanelsWhenOneIsReplaced) {
  ui::RegisterLayoutComponents();
  auto& hud = engine::Build<BattleUIView>();
  BossHateTargetPresenter hate(supplier);
  const CharacterStatusBinder binder(hud, supplier, hate, BattleVariationOption::Gvg(), true);
  const auto join = [&](int16_t id) {
    Join(id, {.isActor = true}, glm::vec3(0));
    binder.Bind(supplier.GetCharacterController(id));
  };
  for (const int16_t id : {1001, 1002, 1006}) join(id);  // a building's monsters have places too
  supplier.Remove(1001);
  join(1011);
  for (const size_t place : {0, 1, 5}) EXPECT_TRUE(hud.subStatusEnemyDeckViews[place]->Object().IsActive()) << place;
}

TEST_F(BattleCharacter, PetrifiedHumanStandsStillUntilCured) {
  auto& player = Player();
  const AilmentDataPtr stone = SampleAilment(proto::StatusAilment::Stone);
  player.Data().ailment.Reserve(stone, 1);
  player.Data().ailment.Add(stone->ailment);
  player.OnDamageHp(0, 900, false, 0, false);
  EXPECT_TRUE(player.IsState(IllnessStone));
  player.Data().ailment.Remove(*stone);
  EXPECT_TRUE(player.IsState(Idle));
}

TEST_F(BattleCharacter, SupplierRefusesASecondPlayer) {
  Player();
  EXPECT_THROW(supplier.Add(Make(2, kPlayer)), engine::InvalidOperation);
  EXPECT_EQ(field.AllyTeam().Decks().size(), 1u);
}

TEST_F(BattleCharacter, CharactersChargeTowardsTheOtherSide) {
  EXPECT_NEAR(Player().InitialForward().z, 1, 1e-5);
  EXPECT_NEAR(Enemy().InitialForward().z, -1, 1e-5);
}

TEST_F(BattleCharacter, EnemyAttacksFromTheAlliesFrontLine) {
  auto& player = Player();
  EnemyContactArea area(Enemy(1001, {2, 0, 8}).CharacterTransform(), {-3, 0, 1}, glm::quat(1, 0, 0, 0));
  area.Reset();
  const float gap = area.Radius() + player.ContactArea().Radius();
  EXPECT_THAT(area.GetMeleePositon(player.ContactArea()), IsAbout(glm::vec3(2, 0, 1 + gap)));
}

TEST_F(BattleCharacter, QueuedEffectsPlayFasterInLongQueues) {
  auto& player = Player();
  const auto& settings = figures::BattleSettings::Settings();
  const auto playing = [&] { return figures::Effect::Instance().ActiveCount(settings.reviveEffectId); };
  for (int i = 0; i < 8; ++i)
    player.EffectController().AddRequestPlayEffect({settings.reviveEffectId, settings.reviveTrigger, {{}}, 1});
  Wait(0.1);
  EXPECT_EQ(playing(), 3);  // no gap while six or more wait
  Wait(0.15);
  EXPECT_EQ(playing(), 4);
  player.Release();
  EXPECT_EQ(playing(), 0);
}

}  // namespace
}  // namespace battle
