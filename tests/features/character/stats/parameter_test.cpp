/*
 * Pins the arithmetic beneath all stat totals: the mapping between stat kinds and master data
 * targets, the growth curve, the calculator and the job's base stats. Curves turn a level into a
 * value, the calculator combines base values with rates and flat amounts, and power reduces the
 * set to one number. The job tests run these on loaded rows, up to the summary for result screens.
 * The expected values are exact, so a change in rounding or weights shows up here.
 */
#include "engine/errors.h"
#include "engine/text/localization.h"
#include "engine/text/names.h"
#include "features/character/stats/rules/job_parameter.h"
#include "features/character/stats/stats_test.h"
#include "proto/battle_result.pb.h"
#include "proto/enum_battle.pb.h"

namespace character {
namespace {

using ParameterKinds = StatsTest;
using Calculation = StatsTest;
using JobStats = StatsTest;

TEST_F(ParameterKinds, MapToTheTargetOfTheSameName) {
  std::vector<std::string> without;
  // Starts at 1 to leave out the zero value. Every other kind must either lead to a target that
  // expands back to it alone or appear in the list of exceptions, so a newly added kind cannot go
  // unnoticed.
  for (uint32_t i = 1; i < kParameterCount; ++i) {
    const Parameter kind{i};
    const auto target = ToTargetParam(kind);
    if (target == proto::TargetParam::None) {
      without.push_back(engine::EnumName(kind));
      continue;
    }
    EXPECT_EQ(engine::EnumName(target),
              kind == Parameter::BreakDamageCorrection ? "BreakDamage" : engine::EnumName(kind));
    EXPECT_THAT(ToParameters(target), testing::ElementsAre(kind));
  }
  EXPECT_THAT(without, testing::ElementsAre("SpecialEffectNormalMonster", "SpecialEffectEliteMonster",
                                            "SpecialEffectBoosMonster", "NormalResist", "EliteResist", "BossResist",
                                            "DotParalysis"));
}

TEST_F(ParameterKinds, GroupTargetsExpand) {
  using T = proto::TargetParam;
  // The sizes fix how many kinds a group stands for. A target without a kind and an unknown number
  // such as 500 give an empty list, not an error.
  const std::pair<uint32_t, size_t> cases[] = {{T::AllStatus, 11},
                                               {T::AllAttributeAtk, 7},
                                               {T::AllAttributeResist, 9},
                                               {T::AllRaceAtk, 6},
                                               {T::AllRaceResist, 6},
                                               {T::AllAilmentResist, 12},
                                               {T::DotParalysisResist, 0},
                                               {T::None, 0},
                                               {500, 0}};
  for (const auto& [target, count] : cases) EXPECT_EQ(ToParameters(target).size(), count) << target;
}

TEST_F(ParameterKinds, AreFormattedAndNamed) {
  Load("text_lang { id: 1002 text: 'HP' } text_lang { id: 1004 text: 'Attack' }");
  const engine::TextsInTest texts(engine::TextTable{{"Parameter/PhyAtk", "ATK"}});
  // Whole numbers are cut, not rounded, while rates are shown as percentages with two decimals.
  EXPECT_EQ(FormatValue(Parameter::Hp, 1234567.9), "1,234,567");
  EXPECT_EQ(FormatValue(Parameter::FireResist, 0.0525), "5.25 %");
  EXPECT_EQ(FormatValue(Parameter::SpecialEffectEliteMonster, 0.1), "10.00 %");
  EXPECT_EQ(FormatValue(Parameter::FixedDmgUp, 3), "3");
  EXPECT_EQ(FormatValue(Parameter::FixedDmgDown, 3), "300.00 %") << "master data says so";
  // An entry in the text table wins over the master text 'Attack'; HP has none and falls back to
  // master data.
  EXPECT_EQ(Localize(Parameter::PhyAtk), "ATK");
  EXPECT_EQ(Localize(Parameter::Hp), "HP");
}

TEST_F(Calculation, GrowthIsLinearAndTwiceAsSteepBeyondTheMaximum) {
  const GrowthCurve curve(100, 590, 1, 50);
  // The slope is (590 - 100) / (50 - 1) = 10, so level 0 gives 90. Ten levels beyond the maximum
  // add 20 each: 590 + 200 = 790.
  for (const auto& [level, value] : {std::pair{0u, 90}, {1u, 100}, {50u, 590}, {60u, 790}})
    EXPECT_EQ(curve.ValueAt(level), value);
  EXPECT_EQ(curve.ValueAt(1, 0.5, 0.5), 75);
  // With equal first and last levels there is no span to divide by, and the value must still come
  // out as 7.
  EXPECT_EQ(GrowthCurve(7, 7, 3, 3).ValueAt(3), 7) << "a band of one level";
}

TEST_F(Calculation, RatesScaleBaseKindsAndOnlyThose) {
  using enum Parameter;
  const auto result = Calculator::CalcParameter({.base = {{Hp, 1000}, {FireAtk, 0.1}},
                                                 .main = {{Hp, {0.1, 30}}, {FireAtk, {0.5, 0.02}}},
                                                 .sub = {{Hp, {9, 40}}, {FireAtk, {0, 9}}},
                                                 .enhanceBonus = {{Hp, 0.05}, {Heal, 0.05}},
                                                 .specialEffectRaceBonus = {{Hp, {0.02, 5}}}});
  // The rates are added up and applied to the base once: 1000 * (1 + 0.1 + 0.05 + 0.02) = 1170.
  // The flat 30 and 5 count in full and the sub share of 40 by half, giving 1225. The sub rate of
  // 9 is ignored.
  EXPECT_DOUBLE_EQ(result.Get(Hp), 1225);
  // Fire attack is no base kind: neither its rate nor the sub amount applies, only 0.1 + 0.02.
  EXPECT_DOUBLE_EQ(result.Get(FireAtk), 0.12);
  // Heal has a bonus but no base, so it is present with the value 0 and makes the third entry.
  EXPECT_EQ(result.Find(Heal), 0);
  EXPECT_EQ(result.size(), 3);
}

TEST_F(Calculation, PowerWeighsBaseKindsAndTruncates) {
  using enum Parameter;
  const std::pair<ParameterSet, uint32_t> cases[] = {{{}, 0},
                                                     {{{FireAtk, 500}}, 0},
                                                     {{{Accuracy, 1234.99}}, 1234},
                                                     {{{Hp, -10}}, 0},
                                                     {{{Hp, 10}, {Mp, 100}, {PhyDef, 1000}, {MagDef, 10000}}, 16665},
                                                     {{{PhyAtk, 10}, {MagAtk, 100}, {Heal, 1000}}, 2775},
                                                     {{{Dodge, 1}, {Critical, 10}, {Agility, 100}}, 221}};
  for (const auto& [set, power] : cases) EXPECT_EQ(Calculator::CalcPowerByParameter(set), power);
}

TEST_F(JobStats, ComeFromTheBandThatHoldsTheLevel) {
  Load("job_parameter { job_id: 1 min_lv: 51 max_lv: 55 hp_min: 1000 hp_max: 1003 }");
  // Levels 50 and 51 lie on either side of the border between two bands. In the second, each level
  // adds 0.75, so level 52 has 1000.75 and is cut to 1000. No band holds level 56, hence the
  // exception.
  for (const auto& [level, hp] : {std::pair{1u, 100u}, {50u, 590u}, {51u, 1000u}, {52u, 1000u}, {55u, 1003u}})
    EXPECT_EQ(JobParameter::CalcProtoBaseParameter(1, level).hp(), hp) << level;
  EXPECT_THROW(JobParameter::CalcBaseParameter(1, 56), engine::ArgumentNull);
}

TEST_F(JobStats, AreSummarisedForResultScreens) {
  Load(R"(job_lv_group { id: 1 lv: 3 required_exp: 200 jp: 2 } job_lv_group { id: 1 lv: 1 required_exp: 100 jp: 1 }
          job_lv_group { id: 1 lv: 2 required_exp: 150 jp: 1 })");
  LogIn("line1_main_front: 1");
  Own(1, 30);
  Put("job", 1, "player_id: 7 job_id: 1 level: 2 exp: 180 job_deck_idx: 1");
  // Level 1 takes 100 experience, so 180 leaves 80 of the 150 that level 2 needs, and the total
  // for both is 250. The level rows are loaded out of order to show that they are matched by
  // level. Power is 110 HP * 1.5 = 165.
  EXPECT_EQ(
      ToBattleClearParam(stored).ShortDebugString(),
      "power: 165 job_level: 2 job_level_exp: 80 job_level_exp_max: 150 job_total_exp: 180 job_total_exp_max: 250 "
      "job_point: 2 job_parameter { hp: 110 }");
  // No record for job 2 was put into the store here, and asking for it throws instead of returning
  // an empty summary.
  EXPECT_THROW(JobParameter::CalcBattleClearParam(stored, 2), engine::ArgumentError);
}

}  // namespace
}  // namespace character
