#include <gmock/gmock.h>

#include "features/common/rewards/rules/emission_rates.h"
#include "features/common/rewards/rules/job_experience.h"
#include "features/common/rewards/rules/player_growth.h"
#include "master/look_up.h"
#include "pmaster/item.pb.h"
#include "support/master.h"

namespace common {
namespace {

using testing::ElementsAreArray;
using testing::FloatEq;
using testing::Pointwise;

TEST(EmissionRates, FollowTheWeightsOfGroupsAndRewards) {
  const std::string rewards = R"(item { id: 1 reward_group_id: 9 }
      reward { id: 1 seq_id: 1 target_type: 5 weight: 3 } reward { id: 1 seq_id: 2 target_type: 5 weight: 1 }
      reward { id: 1 seq_id: 3 target_type: 0 weight: 50 }
      reward { id: 2 seq_id: 1 target_type: 5 } reward { id: 2 seq_id: 2 target_type: 5 }
      reward { id: 3 seq_id: 1 target_type: 5 weight: 4 } reward { id: 4 })";
  const struct {
    const char* groups;
    std::vector<float> rates;
  } cases[] = {
      {"reward_group { id: 9 reward_id: 1 weight: 1 } reward_group { id: 9 reward_id: 3 weight: 3 }",
       {0.1875f, 0.0625f, 0.75f}},
      {"reward_group { id: 9 reward_id: 2 weight: 1 }", {0.5f, 0.5f}},
      {"reward_group { id: 9 reward_id: 1 } reward_group { id: 9 reward_id: 3 }", {0.375f, 0.125f, 0.5f}},
      {"reward_group { id: 9 reward_id: 1 weight: 0 } reward_group { id: 9 reward_id: 3 weight: 1 }", {1}},
      {"reward_group { id: 9 reward_id: 4 weight: 1 }", {}},
  };
  for (const auto& c : cases) {
    const support::MasterInTest master(rewards + c.groups);
    std::vector<float> rates;
    for (const auto& entry : CalculateEmissionRates(*master::Find<pmaster::Item>(1), 0.00001f))
      rates.push_back(entry.emissionRate);
    EXPECT_THAT(rates, Pointwise(FloatEq(), c.rates)) << c.groups;
  }
}

TEST(EmissionRates, EqualLabelsAreSummed) {
  const support::MasterInTest master(R"(
      text_lang { id: 1 text: "Pearl" } text_lang { id: 2 text: "Ring" }
      item { id: 1 reward_group_id: 9 } item { id: 20 text_name: 1 } equipment { id: 10 text_name: 2 }
      reward_group { id: 9 reward_id: 1 weight: 1 } reward_group { id: 9 reward_id: 1 weight: 2 }
      reward_group { id: 9 reward_id: 2 weight: 1 equipment_rarity: 4 }
      reward { id: 1 target_type: 1 target_id: 20 quantity: 12000 } reward { id: 2 target_type: 2 target_id: 10 quantity: 1 })");
  const auto rows = GetEmissionRates(*master::Find<pmaster::Item>(1));
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].label, "Ring (★4)");
  EXPECT_EQ(rows[1].label, "Pearl ×12,000");
  EXPECT_FLOAT_EQ(rows[1].rate, 0.75f);
}

TEST(JobExperience, BarFillsLevelByLevel) {
  const support::MasterInTest master("job { id: 1 max_lv: 10 }");
  const auto at = [](uint32_t level, uint64_t exp) {
    proto::BattleClearParam standing;
    standing.set_job_level(level);
    standing.set_job_level_exp(exp);
    standing.set_job_level_exp_max(100);
    return standing;
  };
  const struct {
    proto::BattleClearParam before, after;
    std::vector<ExperienceSegment> segments;
  } cases[] = {
      {at(3, 50), at(5, 25), {{3, 0.5f, 1}, {4, 0, 1}, {5, 0, 0.25f}}},
      {at(3, 25), at(3, 50), {{3, 0.25f, 0.5f}}},
      {at(9, 50), at(10, 7), {{9, 0.5f, 1}, {10, -1, -1}}},
      {at(10, 0), at(10, 0), {{10, -1, -1}}},
  };
  for (const auto& c : cases)
    EXPECT_THAT(JobExperienceArgs(c.before, c.after, 1).Segments(), ElementsAreArray(c.segments));
  EXPECT_EQ(JobExperienceParameter(at(10, 7), 10).ExpToNextLevel(), 0u);
}

TEST(Growth, ProgressIsTruncatedToFourDecimals) {
  EXPECT_FLOAT_EQ((Growth{1, 2, 3, false}).Progress(), 0.6666f);
  EXPECT_FLOAT_EQ((Growth{1, 0, 0, true}).Progress(), 1);
  EXPECT_FLOAT_EQ(Growth().Progress(), 0);
}

}  // namespace
}  // namespace common
