#include "features/character/animas/rules/anima.h"

#include "pmaster/anima.pb.h"
#include "support/player_data.h"

namespace character {
namespace {

using support::Add;
using support::Merge;
using testing::ElementsAre;

struct AnimaRules : support::PlayerDataTest {
  AnimaRules() { app::AppDateTime::SyncServerTime(engine::DateTime(2024, 5, 10, 12, 0, 0)); }

  // Anima 1 takes 60 tokens: 10, 20 and 30. Animas 2 and 3 take 1.
  void Rows(const std::string& rows) {
    Master(
        R"(anima_category { id: 1 } reward_group { id: 5 reward_id: 5 } reward { id: 5 seq_id: 1 target_type: 5 quantity: 9 }
              anima_page_level { anima_page_id: 1 level: 3 } anima_page_level { anima_page_id: 1 level: 1 require: 20 }
              anima_page_level { anima_page_id: 1 level: 0 require: 10 } anima_page_level { anima_page_id: 1 level: 2 require: 30 }
              anima_page_level { anima_page_id: 2 level: 0 require: 1 } anima_page_level { anima_page_id: 2 level: 1 }
              anima_page_level { anima_page_id: 3 level: 0 require: 1 } anima_page_level { anima_page_id: 3 level: 1 }
              item { id: 7 } item { id: 8 } monster { id: 0 } )" +
        rows);
  }
  static support::Delta Put(uint32_t id, uint32_t tokens) {
    return support::AddOwned("anima", id, "put: " + std::to_string(tokens));
  }
  static support::Delta Own(uint32_t item, uint32_t count) {
    return Add("item", item, engine::Format("item_id: {0} quantity: {1}", item, count));
  }
};

TEST_F(AnimaRules, LevelFollowsTheTokens) {
  Rows("");
  const AnimaLevelTable levels(1);
  EXPECT_EQ(levels.GetTotalRequiredToken(), 60u);
  const struct {
    uint32_t tokens, level;
    float position;
  } cases[] = {{0, 0, 0}, {9, 0, 0.9f}, {10, 1, 1}, {29, 1, 1.95f}, {30, 2, 2}, {60, 3, 3}, {99, 3, 3}};
  for (const auto& c : cases) {
    EXPECT_EQ(levels.GetLevel(c.tokens).index, c.level) << c.tokens;
    EXPECT_FLOAT_EQ(levels.Position(c.tokens), c.position) << c.tokens;
  }
}

TEST_F(AnimaRules, LockedOrFinishedAnimasTakeNoTokens) {
  Rows(
      "anima_area { id: 1 anima_category_id: 1 } anima_page { id: 1 anima_area_id: 1 item_id: 7 } "
      "anima_page { id: 2 anima_area_id: 1 item_id: 8 open_date: '" +
      app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddHours(1)) + "' }");
  const auto categories = FindAnimaCategories();
  const AnimaArea& area = categories.at(0).areas.at(0);
  const struct {
    const char* what;
    support::Delta delta;
    bool canPut, hasBadge;
  } cases[] = {{"no token", Own(7, 0), false, false},
               {"one token", Own(7, 1), true, true},
               {"the last level", Put(1, 99), false, false},
               {"a closed anima", Own(8, 5), false, false}};
  for (const auto& c : cases) {
    Merge(c.delta);
    EXPECT_EQ(area.animas[0].CanPut(), c.canPut) << c.what;
    EXPECT_EQ(area.HasBadge(), c.hasBadge) << c.what;
  }
  EXPECT_EQ(area.animas[0].PutTokenQuantity(), 60u) << "never more than the last level needs";
  app::AppDateTime::SyncServerTime(app::AppDateTime::Now().AddHours(1));
  EXPECT_TRUE(area.HasBadge());
}

TEST_F(AnimaRules, AreaRewardsFollowTheShareOfTokens) {
  const struct {
    uint64_t put, total;
    std::vector<uint32_t> achieved;
  } cases[] = {{0, 10, {}},  {2, 10, {20}},    {9, 10, {20, 40, 60, 80}}, {10, 10, {20, 40, 60, 80, 100}}, {1, 7, {}},
               {2, 7, {20}}, {3, 7, {20, 40}}, {5, 7, {20, 40, 60}},      {6, 7, {20, 40, 60, 80}},        {0, 0, {}}};
  for (const auto& c : cases) {
    std::vector<uint32_t> achieved;
    for (const auto& step : kAnimaAreaRewardSteps)
      if (step.IsAchieved({c.put, c.total})) achieved.push_back(step.key);
    EXPECT_EQ(achieved, c.achieved) << c.put << " of " << c.total;
  }

  Rows(
      R"(anima_area { id: 1 anima_category_id: 1 area_reward: 1 reward_group_id_20: 5 reward_group_id_60: 5 reward_group_id_100: 5 }
          anima_page { id: 2 anima_area_id: 1 item_id: 7 } anima_page { id: 3 anima_area_id: 1 item_id: 8 })");
  Merge(Put(2, 1) + Add("anima_area", 1, "anima_area_id: 1 acquired: 5"));
  const auto categories = FindAnimaCategories();
  const AnimaArea& area = categories.at(0).areas.at(0);
  std::vector<uint32_t> steps;
  for (const auto& reward : area.rewards) steps.push_back(reward.step->key);
  EXPECT_THAT(steps, ElementsAre(20, 60, 100));
  EXPECT_TRUE(area.RewardState(*area.rewards[0].step).isReceived);
  EXPECT_TRUE(area.RewardState(*area.rewards[1].step).isReceived) << "bit 2 is 60%, though it isn't achieved";
  EXPECT_EQ(area.Progress().ToPercentageString(), "50%");
  EXPECT_FALSE(area.HasBadge());
  Merge(Add("anima_area", 1, "anima_area_id: 1 acquired: 4"));
  EXPECT_TRUE(area.HasBadge());
}

TEST_F(AnimaRules, IncompleteMasterRowsAreLeftOut) {
  Rows(R"(anima_category { id: 2 } anima_category { id: 3 }
          anima_area { id: 1 anima_category_id: 1 } anima_area { id: 2 anima_category_id: 2 }
          anima_page { id: 3 ordinary: 2 anima_area_id: 1 item_id: 7 } anima_page { id: 2 ordinary: 1 anima_area_id: 1 item_id: 7 }
          anima_page { id: 4 anima_area_id: 1 item_id: 7 } anima_page { id: 1 anima_area_id: 2 item_id: 99 })");
  const auto categories = FindAnimaCategories();
  ASSERT_EQ(categories.size(), 1u);
  std::vector<uint32_t> ids;
  for (const Anima& anima : categories[0].areas.at(0).animas) ids.push_back(anima.Id());
  EXPECT_THAT(ids, ElementsAre(2, 3));
}

}  // namespace
}  // namespace character
