#include "world/referee/fight.h"

#include <gmock/gmock.h>

#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "support/master.h"

namespace world {
namespace {

using Ailment = proto::StatusAilment;
using Operation = messages::OperationType;
using character::Parameter;
using realtime::EvCode;

constexpr uint32_t kPlain = 1, kWater = 2, kFire = 3, kHeavy = 4, kSlow = 5, kCall = 6, kVanish = 7, kHeal = 8,
                   kPotion = 9, kShock = 10, kMagic = 11, kSword = 12;

// A hero with two lines against one boss. All blows land, and fighters act only on orders.
struct FightRules : testing::Test {
  static FighterSkill Skill(uint32_t id, uint32_t slot) { return FighterSkill::Create(id, 1, slot); }

  FightRules() {
    FightingDeck deck{.id = 1, .actorNr = 1};
    for (const uint8_t line : {0, 1}) {
      Fighter fighter{.look = {.id = 1, .index = line, .maxHp = 5000},
                      .stats = {{Parameter::PhyAtk, 1000}},
                      .skills = {Skill(kPlain, 0), Skill(kWater, 1), Skill(kFire, 2), Skill(kHeavy, 3)},
                      .hp = 5000};
      deck.fighters.push_back(fighter);
    }
    fight.decks.push_back(deck);
    Boss().skills.front().coolLeft = 0;
    fight.listener.raise = [this](EvCode code, realtime::Content, int32_t) { ++raised[code]; };
  }

  FightingDeck& Heroes() { return *fight.Find(1); }
  Fighter& Hero() { return Heroes().Front(); }
  FightingDeck& Monsters() { return *fight.Find(1011); }
  Fighter& Boss() { return Monsters().Front(); }

  void Wait(float seconds) {
    for (float passed = 0; passed < seconds; passed += 0.1f) fight.Advance(0.1f, false);
  }
  // Uses the skill, and returns the HP that the target loses.
  int32_t Strike(FightingDeck& deck, uint32_t skill = kPlain) {
    auto& target = deck.IsAlly() ? Boss() : Hero();
    const int32_t before = target.hp;
    deck.reservedSkills.push_back(static_cast<int32_t>(skill));
    Wait(2);
    return before - target.hp;
  }
  static void Give(Fighter& fighter, Ailment::Enum kind) {
    Hits hits;
    Inflict(kind, fighter, hits);
  }

  const support::MasterInTest master{R"(
    area { id: 1 contents_id: 1 } contents { id: 1 }
    stage { id: 1 area_id: 1 } stage_sequence { id: 1 stage_id: 1 wave_id: 1 }
    wave { id: 1 sub_id: 1 } wave_monster { wave_id: 1 sub_id: 1 monster_id: 1 boss_type: 1 }
    monster { id: 1 race_id: 2 category_id: 3 hp: 90000 phy_atk: 1000 dodo: 10 normal_active_skill_id: 1 skill_id_1: 5 water_resist: -1 fire_resist: 0.5
              stagger_damage_rate: 0.1 monster_break_id: 1 bp: 30 }
    monster_break_setting { id: 1 hp_damage_reduction_rate: 0.5 break_gauge_recovery_time: 5
                            break_monster_status_ailment_group_id: 9 break_player_target_param_group: 1 }
    active_skill_group { id: 1 range: 1 }
    active_skill { id: 1 active_skill_group_id: 1 } active_skill { id: 2 active_skill_group_id: 1 }
    active_skill { id: 3 active_skill_group_id: 1 } active_skill { id: 4 active_skill_group_id: 1 }
    active_skill { id: 5 active_skill_group_id: 1 max_cast_time: 5 max_cool_time: 10 }
    skill_module { active_skill_id: 1 effect_target: 3 effect_range: 1 atk_type: 1 power_corr_value: 1 }
    skill_module { active_skill_id: 2 effect_target: 3 effect_range: 1 atk_type: 1 power_corr_value: 1 atk_attr_id: 2 atk_attr_rate: 1 }
    skill_module { active_skill_id: 3 effect_target: 3 effect_range: 1 atk_type: 1 power_corr_value: 1 atk_attr_id: 1 atk_attr_rate: 1 }
    skill_module { active_skill_id: 4 effect_target: 3 effect_range: 1 atk_type: 1 power_corr_value: 50 }
    skill_module { active_skill_id: 5 effect_target: 3 effect_range: 1 atk_type: 1 power_corr_value: 1 }
    active_skill { id: 6 active_skill_group_id: 1 } active_skill { id: 7 active_skill_group_id: 1 }
    skill_module { active_skill_id: 6 effect_target: 1 effect_range: 1 special_skill_type: 7 special_skill_value: 2 }
    active_skill { id: 8 active_skill_group_id: 1 }
    skill_module { active_skill_id: 8 effect_target: 1 effect_range: 1 recovery_type: 1 power_corr_value: 1 }
    item { id: 9 rank: 1 value: 0.1 } constant { key: "potion_cool_time" value: "10" }
    skill_module { active_skill_id: 7 effect_target: 1 effect_range: 1 special_skill_type: 1 base_succ_rate: 1 }
    skill_module { id: 8 effect_target: 3 effect_range: 2 atk_type: 1 power_corr_value: 10 }
    skill_module { id: 9 effect_target: 1 effect_range: 1 buff_debuff_target_param_group_id: 1 }
    wave_monster_reward { id: 1 }
    possession_skill { id: 1 type1: 2 type2: 2 type3: 2 threshold_lv: 6 skill_module_id: 8 }
    possession_skill { id: 2 type1: 2 type2: 2 type3: 2 threshold_lv: 1 skill_module_id: 9 }
    possession_skill { id: 3 type1: 2 type2: 2 type3: 2 threshold_lv: 7 skill_module_id: 9 }
    status_ailment_group { id: 18 } status_ailment { id: 18 status_ailment_group_id: 18 duration: 99 }
    status_ailment_group { id: 58 } status_ailment { id: 58 status_ailment_group_id: 58 duration: 99 }
    skill_module_status_ailment_group { id: 18 status_ailment_id: 18 } skill_module_status_ailment_group { id: 58 status_ailment_id: 58 }
    status_ailment_group { id: 2 } status_ailment { id: 2 status_ailment_group_id: 2 duration: 3 }
    status_ailment_group { id: 9 stop_act_flag: 1 } status_ailment { id: 9 status_ailment_group_id: 9 duration: 3 }
    status_ailment_group { id: 12 } status_ailment { id: 12 status_ailment_group_id: 12 duration: 3 }
    status_ailment_group { id: 14 } status_ailment { id: 14 status_ailment_group_id: 14 duration: 99 }
    skill_module_status_ailment_group { id: 14 status_ailment_id: 14 }
    status_ailment_group { id: 17 } status_ailment { id: 17 status_ailment_group_id: 17 param1: 0.3 param2: 1 }
    status_ailment_group { id: 20 } status_ailment { id: 20 status_ailment_group_id: 20 duration: 99 param2: 1 }
    status_ailment_group { id: 22 } status_ailment { id: 22 status_ailment_group_id: 22 duration: 99 param1: 0.5 }
    status_ailment_group { id: 27 } status_ailment { id: 27 status_ailment_group_id: 27 duration: 99 param1: 0.5 }
    skill_module_status_ailment_group { id: 2 status_ailment_id: 2 } skill_module_status_ailment_group { id: 9 status_ailment_id: 9 }
    skill_module_status_ailment_group { id: 12 status_ailment_id: 12 } skill_module_status_ailment_group { id: 17 status_ailment_id: 17 }
    skill_module_status_ailment_group { id: 20 status_ailment_id: 20 } skill_module_status_ailment_group { id: 22 status_ailment_id: 22 }
    skill_module_status_ailment_group { id: 27 status_ailment_id: 27 }
    status_ailment_group { id: 25 } status_ailment { id: 25 status_ailment_group_id: 25 duration: 99 param1: 0.5 param3: 1 }
    status_ailment_group { id: 28 } status_ailment { id: 28 status_ailment_group_id: 28 duration: 99 param1: 1 param2: 500 param3: 2 }
    status_ailment_group { id: 67 } status_ailment { id: 67 status_ailment_group_id: 67 duration: 99 param1: 4 param2: 1 param5: 70 }
    skill_module_status_ailment_group { id: 25 status_ailment_id: 25 } skill_module_status_ailment_group { id: 28 status_ailment_id: 28 }
    skill_module_status_ailment_group { id: 67 status_ailment_id: 67 }
    active_skill { id: 10 active_skill_group_id: 1 }
    active_skill_group { id: 2 } active_skill { id: 12 active_skill_group_id: 2 max_cool_time: 1.8 }
    skill_module { active_skill_id: 12 effect_target: 3 effect_range: 1 atk_type: 1 power_corr_value: 1 }
    active_skill { id: 11 active_skill_group_id: 1 }
    skill_module { active_skill_id: 11 effect_target: 3 effect_range: 1 atk_type: 2 power_corr_value: 1 }
    skill_module { active_skill_id: 10 effect_target: 3 effect_range: 1 grant_status_ailment_group_id: 68 base_succ_rate: 1 }
    skill_module_status_ailment_group { id: 68 status_ailment_id: 68 }
    status_ailment_group { id: 68 } status_ailment { id: 68 status_ailment_group_id: 68 duration: 99 param1: 0.01 param2: 100 }
    skill_module_target_param_group { id: 1 target_param: 4 target_magnification: 1 effect_time: 99 }
    passive_skill { id: 1 text_name: 1 target_param: 4 op_value: 1 }
    combo { lv: 1 combo_count: 3 passive_skill_id_1: 1 }
    passive_skill { id: 2 type: 3 effect_target: 1 probability: 1 skill_module_target_param_group_id: 1 }
    passive_skill { id: 3 type: 7 effect_target: 1 probability: 1 skill_module_target_param_group_id: 1 }
    passive_skill { id: 4 type: 6 effect_target: 1 probability: 1 skill_module_target_param_group_id: 1 passive_skill_condition_id: 1 }
    passive_skill_condition { id: 1 type: 1 value: 50 }
    passive_skill { id: 5 type: 6 effect_target: 1 probability: 1 skill_module_target_param_group_id: 1 passive_skill_condition_id: 2 }
    passive_skill_condition { id: 2 type: 19 sub_type: 12 value: 2 }
    passive_skill { id: 6 type: 6 effect_target: 1 probability: 1 skill_module_status_ailment_group_id: 17 passive_skill_condition_id: 3 }
    passive_skill_condition { id: 3 type: 3 value: 1 }
  )"};
  Fight fight{*master::Find<pmaster::Stage>(1), 7};
  std::map<EvCode, int> raised;
};

TEST_F(FightRules, GuardReducesDamageUntilItBreaks) {
  const int32_t guarded = Strike(Heroes());
  EXPECT_EQ(Boss().breakGauge.Points(), 20);
  Strike(Heroes(), kWater);
  EXPECT_TRUE(Boss().breakGauge.IsBroken()) << "an element to which it is weak counts double";
  EXPECT_FALSE(Boss().CanAct());
  EXPECT_GT(Strike(Heroes()), 3 * guarded) << "its breaker has a buff, too";
  EXPECT_GT(raised[EvCode::BreakRecoveryTimeSync], 0);
  Wait(5);
  EXPECT_EQ(Boss().breakGauge.Points(), 30);
  EXPECT_TRUE(Boss().CanAct());
}

TEST_F(FightRules, ElementalDamageFollowsResistance) {
  Boss().breakGauge = {};
  const int32_t plain = Strike(Heroes());
  EXPECT_GT(Strike(Heroes(), kWater), plain * 3 / 2);
  Hero().combo.End();
  EXPECT_LT(Strike(Heroes(), kFire), plain * 2 / 3);
}

// Awakening, enhancement and the guild's academy raise only that stat.
TEST_F(FightRules, MagicUsesThePhysicalAttackStat) {
  Boss().breakGauge = {};
  Hero().skills.push_back(Skill(kMagic, 4));
  Hero().stats[Parameter::MagAtk] = 1;
  const int32_t plain = Strike(Heroes());
  Hero().combo.End();
  EXPECT_NEAR(Strike(Heroes(), kMagic), plain, plain / 8);
  Hero().stats[Parameter::PhyAtk] *= 2;
  Hero().combo.End();
  EXPECT_GT(Strike(Heroes(), kMagic), plain * 3 / 2);
}

TEST_F(FightRules, RaceAndCategoryStatsChangeDamage) {
  const int32_t plain = Strike(Monsters());
  for (const auto resistance : {Parameter::BeastResist, Parameter::BossResist, Parameter::DragonResist}) {
    Hero().stats[resistance] = 0.5;
    EXPECT_NEAR(Strike(Monsters()), resistance == Parameter::DragonResist ? plain : plain / 2, plain / 8);
    Hero().stats[resistance] = 0;
    Hero().hp = 5000;
  }
}

TEST_F(FightRules, AgilityShortensCoolTimes) {
  Hero().skills.push_back(Skill(kSlow, 4));
  const auto pauseAfter = [this] {
    Strike(Heroes(), kSlow);
    Wait(4);
    return std::exchange(Hero().FindSkill(kSlow)->coolLeft, 0.f);
  };
  const float usual = pauseAfter();
  Hero().stats[Parameter::Agility] = 1000;
  EXPECT_NEAR(pauseAfter(), usual - 10 / 3.f, 0.5f);
}

TEST_F(FightRules, SemiAutoLeavesSkillsToThePlayer) {
  Boss().stats[Parameter::PhyAtk] = 1;
  Boss().look.maxHp = Boss().hp = 1'000'000'000;
  Hero().skills.push_back(Skill(kHeal, 4));
  const auto skillsIn = [this](messages::AutoMode mode, float hpRate, float seconds) {
    Heroes().autoMode = mode;
    Hero().hp = static_cast<int32_t>(5000 * hpRate);
    for (auto& skill : Hero().skills) skill.coolLeft = 0;
    raised.clear();
    for (float passed = 0; passed < seconds; passed += 0.1f) fight.Advance(0.1f);
    return raised[EvCode::SkillCool];  // not for normal attacks
  };
  using Mode = messages::AutoMode;
  const auto orderOne = [this] { fight.OrderSkill(Heroes(), 0, kWater); };
  EXPECT_EQ(skillsIn(Mode::Manual, 0.2f, 30), 0);
  orderOne();
  EXPECT_EQ(skillsIn(Mode::SemiAuto, 0.5f, 15), 1) << "the ordered one";
  EXPECT_LT(Boss().hp, Boss().MaxHp()) << "it strikes by itself";
  orderOne();
  EXPECT_GT(skillsIn(Mode::SemiAuto, 0.2f, 15), 1) << "who is about to fall is healed";
  EXPECT_GT(skillsIn(Mode::SemiAuto, 1, 30), 1) << "the player lets the game play";
  orderOne();
  EXPECT_GT(skillsIn(Mode::FullAutoSwitchOff, 1, 15), 2);
}

TEST_F(FightRules, HerbGardenRaisesPotionHealing) {
  for (const double boost : {0.0, 0.5}) {
    Heroes().potions = {{kPotion, 1}};
    Heroes().potionCoolLeft = 0;
    Hero().hp = 1;
    Hero().stats[Parameter::PotionRateBoost] = boost;
    fight.DrinkPotion(Heroes());
    EXPECT_EQ(Hero().hp, 1 + 500 * (1 + boost));
  }
}

TEST_F(FightRules, HeavyBlowInterruptsCast) {
  Monsters().reservedSkills.push_back(kSlow);
  Wait(0.5f);
  Strike(Heroes());
  EXPECT_EQ(raised[EvCode::SkillCancel], 0);
  Strike(Heroes(), kHeavy);
  EXPECT_EQ(raised[EvCode::SkillCancel], 1);
  EXPECT_GT(Boss().FindSkill(kSlow)->coolLeft, 0);
}

TEST_F(FightRules, CounterStatusesHurtTheAttacker) {
  Give(Hero(), Ailment::Barrier);
  EXPECT_EQ(Strike(Monsters()), 0);
  Hero().ailments.clear();

  Give(Hero(), Ailment::AllCounter);
  const int32_t bossHp = Boss().hp;
  const int32_t taken = Strike(Monsters());
  EXPECT_NEAR(bossHp - Boss().hp, taken * 0.5, 1);
  Hero().ailments.clear();

  Give(Hero(), Ailment::Guts);
  Give(Hero(), Ailment::Frozen);  // shatters only targets that had little HP before the blow
  Hero().hp = 600;
  Strike(Monsters());
  EXPECT_EQ(Hero().hp, 1);
  EXPECT_FALSE(Hero().Has(Ailment::Guts)) << "only once";
}

TEST_F(FightRules, StatusEffectsKeepTheirLimits) {
  const int32_t plain = Strike(Monsters());
  Give(Hero(), Ailment::PhyTakenDamage);
  for (const int32_t blocked : {500, 500, 0}) {
    Hero().hp = 5000;
    EXPECT_NEAR(plain - Strike(Monsters()), blocked, plain / 8);
  }

  const auto answer = [this] {
    Hero().hp = 5000;
    const int32_t before = Boss().hp;
    Strike(Monsters());
    return before - Boss().hp;
  };
  Give(Hero(), Ailment::PhyCounter);
  EXPECT_GT(answer(), 0);
  EXPECT_EQ(answer(), 0) << "only once";
  Give(Hero(), Ailment::Counterattack);
  EXPECT_EQ(answer(), 70);
}

TEST_F(FightRules, DotParalysisIsResistedAndLimited) {
  Hero().skills.push_back(Skill(kShock, 4));
  Boss().stats[Parameter::DotParalysis] = 1;
  Strike(Heroes(), kShock);
  EXPECT_FALSE(Boss().Has(Ailment::DotParalysis));

  Boss().stats[Parameter::DotParalysis] = 0;
  Strike(Heroes(), kShock);
  EXPECT_TRUE(Boss().Has(Ailment::DotParalysis));
  const int32_t before = Boss().hp;
  Wait(3);
  EXPECT_EQ(before - Boss().hp, 100);
}

TEST_F(FightRules, FateKillsUnlessSwitchedOut) {
  Give(Hero(), Ailment::Fate);
  fight.OrderSwitch(Heroes(), 1, 0);
  Wait(4);
  EXPECT_TRUE(Heroes().fighters[0].IsAlive());
  Give(Hero(), Ailment::Fate);
  Wait(4);
  EXPECT_FALSE(Heroes().fighters[1].IsAlive());
}

TEST_F(FightRules, HelpfulStatusesLastThroughASwitch) {
  for (const auto helpful : {Ailment::Guts, Ailment::Provocation}) {
    Give(Hero(), helpful);
    Give(Hero(), Ailment::Seal);
    Hero().ailments.front().left = 5;
    for (const bool isOver : {false, true}) {
      fight.OrderSwitch(Heroes(), 1, 0);
      Wait(isOver ? 5 : 1);
      fight.OrderSwitch(Heroes(), 0, 0);
      Wait(1);
      EXPECT_EQ(Hero().Has(helpful), !isOver) << "its time goes on";
      EXPECT_FALSE(Hero().Has(Ailment::Seal));
    }
  }
}

// Clients show all skills as ready after a continue.
TEST_F(FightRules, ContinueMakesAllSkillsReady) {
  Hero().FindSkill(kWater)->coolLeft = 10;
  fight.KnockOut(true);
  fight.Revive(Heroes());
  Wait(3);
  EXPECT_NE(fight.OrderSkill(Heroes(), Hero().look.index, kWater), messages::SkillInputResult::Failed);
}

TEST_F(FightRules, SealBlocksSkills) {
  Give(Hero(), Ailment::Seal);
  Wait(0.1f);
  EXPECT_EQ(raised[EvCode::SkillSeal], 1);
  EXPECT_THAT(Hero().SealedSlots(), testing::ElementsAre(0, 1, 2));
  EXPECT_EQ(fight.OrderSkill(Heroes(), 0, kWater), messages::SkillInputResult::Failed);
  EXPECT_GT(Strike(Heroes()), 0);
  Wait(3);
  EXPECT_EQ(raised[EvCode::SkillSeal], 2);
  EXPECT_NE(fight.OrderSkill(Heroes(), 0, kWater), messages::SkillInputResult::Failed);
}

TEST_F(FightRules, SkillOrderAfterTheLastEnemyFailsSilently) {
  fight.KnockOut(false);
  EXPECT_EQ(fight.OrderSkill(Heroes(), 0, kWater), messages::SkillInputResult::Failed);
}

TEST_F(FightRules, ComboLevelEndsAfterAPause) {
  Boss().breakGauge = {};
  for (int blow = 0; blow < 3; ++blow) {
    EXPECT_EQ(Hero().combo.Level(), 0);
    Strike(Heroes());
  }
  EXPECT_EQ(Hero().combo.Level(), 1);
  EXPECT_EQ(Hero().Stat(Parameter::PhyAtk), 2000);
  EXPECT_EQ(raised[EvCode::PassiveInvoke], 1) << "the player is told";
  Wait(5);
  EXPECT_EQ(Hero().combo.Count(), 0);
}

TEST_F(FightRules, PassiveSkillsTriggerOnTheirCondition) {
  struct {
    uint32_t skill;
    std::function<void()> happens;
    bool isAtOnce = false;
  } cases[] = {{2, [] {}, true},
               {3, [this] { fight.OrderSwitch(Heroes(), 1, 0); }},
               {4, [this] { Hero().hp = 2000; }},
               {5, [this] { Strike(Monsters()), Strike(Monsters()); }}};
  for (const auto& [skill, happens, isAtOnce] : cases) {
    for (auto& fighter : Heroes().fighters) {
      fighter.hp = fighter.MaxHp();
      fighter.modifiers.clear();
      fighter.passives = {BattlePassive(skill, 0)};
    }
    Wait(1);
    EXPECT_EQ(Hero().modifiers.empty(), !isAtOnce) << skill;
    happens();
    Wait(1);
    EXPECT_FALSE(Hero().modifiers.empty()) << skill;
  }
}

TEST_F(FightRules, ThreeSpiritsReleaseTheirSkill) {
  Hero().skills.push_back(Skill(kCall, 4));
  const size_t before = Hero().Properties().size();
  for (size_t called = 1; called <= 2; ++called) {
    EXPECT_EQ(Strike(Heroes(), kCall), 0);
    EXPECT_EQ(Hero().Properties().size(), before + called) << "a slot each";
  }
  EXPECT_GT(Strike(Heroes(), kCall), 0) << "their levels reach the second of the three powers";
  EXPECT_EQ(raised[EvCode::PossessionRelease], 1);
  EXPECT_EQ(Hero().Properties().size(), before);
}

TEST_F(FightRules, CoverRedirectsAttacks) {
  FightingDeck second = Heroes();
  second.id = 2;
  fight.decks.push_back(second);
  Monsters().enemyTarget = 1;
  EXPECT_GT(Strike(Monsters()), 0);
  Give(fight.Find(2)->Front(), Ailment::Cover);
  EXPECT_EQ(Strike(Monsters()), 0);
  EXPECT_LT(fight.Find(2)->Front().hp, 5000);
}

TEST_F(FightRules, FrozenTargetWithLowHpShatters) {
  Give(Boss(), Ailment::Frozen);
  Strike(Heroes());
  EXPECT_TRUE(Boss().IsAlive());
  Boss().hp = Boss().MaxHp() / 10;
  Strike(Heroes());
  EXPECT_FALSE(Boss().IsAlive());
  EXPECT_EQ(fight.droppedCoins, 10u);
}

TEST_F(FightRules, VanishedMonsterDropsNothing) {
  Boss().skills.push_back(Skill(kVanish, 2));
  Strike(Monsters(), kVanish);
  EXPECT_TRUE(fight.IsDefeated(false));
  EXPECT_EQ(fight.droppedCoins, 0u);
}

TEST_F(FightRules, ReviveRestoresAFallenLine) {
  Heroes().fighters[1].passives = {BattlePassive(6, 0)};
  Heroes().fighters[0].hp = 1;
  Strike(Monsters());
  EXPECT_EQ(Heroes().fighters[0].hp, 0);
  Wait(4);
  EXPECT_EQ(Heroes().front, 1u);
  EXPECT_EQ(Heroes().fighters[0].hp, 1500);
}

TEST_F(FightRules, RevivalIsKeptForTheOwnLines) {
  FightingDeck other = Heroes();
  other.id = 2;
  fight.decks.push_back(other);
  Heroes().front = 1;
  Heroes().fighters[1].passives = {BattlePassive(6, 0)};
  const auto losesALine = [this] {
    fight.SetHp(*fight.Find(2), 0);
    Wait(4);
  };
  losesALine();
  Heroes().fighters[0].hp = 0;
  losesALine();
  EXPECT_EQ(Heroes().fighters[0].hp, 1500);
}

// A fighter waits while the target is away, and must get a turn when it comes home.
TEST_F(FightRules, EqualSwordfightersStrikeEquallyOften) {
  for (auto& fighter : Heroes().fighters) {
    fighter.skills = {Skill(kSword, 0)};
    fighter.hp = fighter.look.maxHp = 1'000'000;
  }
  const FightingDeck model = Heroes();
  for (const auto& [allies, rivals] : {std::pair{1, 1}, {1, 3}, {3, 3}}) {
    fight.decks.clear();
    for (int i = 0; i < allies + rivals; ++i) {
      auto& deck = fight.decks.emplace_back(model);
      deck.id = static_cast<int16_t>(i < allies ? 1 + i : 1011 + i);
      if (i >= allies) deck.enemyTarget = 1;  // all of them attack the same opponent
    }
    for (float passed = 0; passed < 120; passed += 0.05f) fight.Advance(0.05f);
    const auto [least, most] = std::ranges::minmax(fight.decks, {}, &FightingDeck::damageDealt);
    EXPECT_GT(least.damageDealt, most.damageDealt * 0.8) << allies << ":" << rivals << ", " << least.id;
  }
}

// A changed client could end its own moves at once, and never those of its opponent.
TEST_F(FightRules, ClientsDoNotEndMovesBetweenPlayers) {
  for (auto& fighter : Heroes().fighters) {
    fighter.skills = {Skill(kSword, 0)};
    fighter.hp = fighter.look.maxHp = 1'000'000;
  }
  const FightingDeck model = Heroes();
  const auto attacks = [&](bool isReported) {
    fight.decks = {model, model};
    fight.decks.back().id = 1011;
    for (auto& fighter : fight.decks.back().fighters) fighter.skills = {Skill(kPlain, 0)};  // stays where it is
    raised.clear();
    for (float passed = 0; passed < 60; passed += 0.05f) {
      for (const auto step : {Turn::Step::Approach, Turn::Step::Return})
        if (isReported) fight.EndStep(1, step);
      fight.Advance(0.05f);
    }
    return raised[EvCode::SkillMove];
  };
  EXPECT_EQ(attacks(true), attacks(false));
}

// The player's client would keep them in its reserve list, and accept no new orders.
TEST_F(FightRules, SwitchCancelsReservedSkills) {
  Heroes().autoMode = messages::AutoMode::FullAutoSwitchOn;
  Heroes().reservedSkills = {kWater, kFire};
  Hero().hp = 100;
  Wait(1);
  EXPECT_EQ(Heroes().front, 1u);
  EXPECT_EQ(raised[EvCode::SkillCancel], 2);
}

}  // namespace
}  // namespace world
