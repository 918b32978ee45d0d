#include "features/economy/passes/rules/season_pass.h"

#include "features/common/rewards/rules/bonus_factory.h"
#include "features/goals/missions/requests/mission.h"
#include "net/api/battle_api.h"
#include "net/api/bonus_api.h"
#include "proto/shop.pb.h"
#include "support/journey_test.h"
#include "support/player_data.h"
#include "support/sample_ids.h"
#include "world/conditions.h"

namespace economy {
namespace {

struct SeasonRules : support::PlayerDataTest {
  SeasonRules() {
    Master(
        R"(reward_config {} reward_group { id: 1 reward_id: 1 } reward { id: 1 seq_id: 1 target_type: 5 quantity: 10 }
              reward_group { id: 2 reward_id: 2 } reward { id: 2 seq_id: 1 target_type: 3 quantity: 20 }
              season_pass_level { season_pass_id: 1 level: 2 exp: 30 price: 7 normal_reward_group_id: 1 premium_reward_group_id: 2 }
              season_pass_level { season_pass_id: 1 level: 0 premium_reward_group_id: 2 }
              season_pass_level { season_pass_id: 1 level: 1 exp: 10 price: 5 normal_reward_group_id: 1 }
              season_pass_level { season_pass_id: 2 level: 1 exp: 1 price: 1000 })");
  }
};

TEST_F(SeasonRules, LevelsFollowTheTotalExperience) {
  const SeasonSteps steps(1);
  EXPECT_EQ(steps.MaxLevel(), 2u);
  EXPECT_EQ(steps.Visible().size(), 2u);
  const std::pair<uint32_t, uint32_t> cases[] = {{0, 0}, {9, 0}, {10, 1}, {29, 1}, {30, 2}, {9999, 2}};
  for (const auto& [exp, level] : cases) EXPECT_EQ(steps.LevelAt(exp), level) << exp;
}

TEST_F(SeasonRules, LevelOfferSumsPricesAndRewards) {
  const SeasonSteps steps(1);
  const struct {
    uint32_t level, count;
    bool hasPremium;
    uint32_t price;
    size_t rewards;
  } cases[] = {{0, 1, true, 5, 1}, {0, 2, false, 12, 2}, {0, 2, true, 12, 3}, {1, 1, true, 7, 2}};
  for (const auto& c : cases) {
    const auto offer = steps.OfferLevels(c.level, c.count, c.hasPremium);
    EXPECT_EQ(offer.price, c.price);
    EXPECT_EQ(offer.rewards.size(), c.rewards);
  }
  EXPECT_EQ(steps.PremiumRewardsUpTo(1).size(), 1u);
  EXPECT_EQ(steps.PremiumRewardsUpTo(2).size(), 2u);
}

// Returns the rewards that the player is told of.
engine::Task<common::Bonuses> VisitPass() {
  const auto reply = co_await net::SeasonPassApi::SeasonPassTopAsync(1);
  co_return common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->receive_reward_list());
}

struct SeasonPassJourney : support::JourneyTest {
  const puser::SeasonPass& Pass() { return Stored().season_pass().list().at(1); }
};

TEST_F(SeasonPassJourney, RewardsAreCollectedAndLevelsBought) {
  Open("season_pass");
  EXPECT_EQ(Pass().received_normal_level(), 3u) << "the visit collects what was due";
  Press("buttonOk");

  const uint32_t orbs = Stored().currency().free_blue_orb(), vipPoints = Stored().vip().point();
  Press("levelUpButton");
  Press("buttonToIncrease");
  Press("purchaseButton");
  RefuseNext("/season_pass/buy/level");
  Press("positiveButton");
  EXPECT_EQ(Pass().received_normal_level(), 3u);
  Press("positiveButton");  // the refusal

  Press("levelUpButton");
  Press("purchaseButton");
  Press("positiveButton");
  WaitUntil([&] { return Pass().received_normal_level() == 4; });
  EXPECT_EQ(Stored().currency().free_blue_orb(), orbs - 40);
  Press("buttonOk");

  Press("premiumPassButton");
  Press("purchaseButton");
  Press("positiveButton");
  Press("positiveButton");  // "Bought: …"
  EXPECT_EQ(Pass().received_premium_level(), 4u);
  EXPECT_EQ(Stored().vip().point(), vipPoints + 540) << "one for each blue orb";
  Press("buttonOk");
}

TEST_F(SeasonPassJourney, LastPrizeComesInTheRarityThatIsShown) {
  LogIn();
  const SeasonSteps steps(1);
  const auto& shown = *steps.All().back().premiumReward;
  auto& pass = Stored().mutable_season_pass()->mutable_list()->at(1);
  pass.set_exp(steps.ExpOf(steps.MaxLevel()));
  pass.set_is_purchsed_premium(1);
  Stored().mutable_equipment()->clear_list();
  const auto visit = VisitPass();
  WaitUntil([&] { return visit.IsDone(); });
  const common::Bonuses noticed = visit.Get();
  const auto prize = std::ranges::find(noticed, shown.id, &common::Bonus::id);
  ASSERT_TRUE(prize != noticed.end() && Stored().equipment().list_size() == 1);
  EXPECT_EQ(shown.rarity, proto::Rarity::Sr);
  EXPECT_EQ(prize->rarity, shown.rarity);
  EXPECT_EQ(Stored().equipment().list().begin()->second.rarity(), uint32_t(*shown.rarity));
}

TEST_F(SeasonPassJourney, BoughtLevelKeepsCollectedExperience) {
  Open("season_pass");
  const uint32_t before = Pass().exp();
  Stored().mutable_season_pass()->mutable_list()->at(1).set_exp(before + 7);
  Await(net::SeasonPassApi::BuyLevelAsync(1, 1));
  EXPECT_EQ(Pass().exp(), before + 7 + 50);

  Stored().mutable_season_pass()->mutable_list()->at(1).set_exp(999);  // almost level 15, which is shorter than 14
  Await(net::SeasonPassApi::BuyLevelAsync(1, 1));
  EXPECT_EQ(Pass().received_normal_level(), 15u) << "only the level that was paid for";
}

TEST_F(SeasonPassJourney, MissionsCountOnDaysWithoutAVisit) {
  LogIn();
  const uint32_t before = Pass().exp();
  world.SetUnixNow(world.UnixNow() + 86'400);
  world.Edit(sample::kMira,
             [](world::Request& request) { world::CountCondition(request, proto::ConditionTypeID::StageClear); });
  world.SetUnixNow(world.UnixNow() + 86'400);
  Await(net::SeasonPassApi::SeasonPassTopAsync(1));
  EXPECT_EQ(Pass().exp(), before + 10);
}

TEST_F(SeasonPassJourney, ReachedMissionShowsABadge) {
  Open("season_pass");
  world.SetUnixNow(world.UnixNow() + 86'400);
  Await(net::SeasonPassApi::SeasonPassTopAsync(1));
  const goals::Mission missions;
  EXPECT_FALSE(missions.IsUnreceivedSeasonPass());
  const uint32_t before = Pass().exp();
  world.Edit(sample::kMira,
             [](world::Request& request) { world::CountCondition(request, proto::ConditionTypeID::StageClear); });
  Await(net::FieldApi::RequestFiledPlayerDetailsAsync({}));  // brings what has changed
  EXPECT_TRUE(missions.IsUnreceivedSeasonPass());
  EXPECT_EQ(Pass().exp(), before);
  Await(net::SeasonPassApi::SeasonPassTopAsync(1));
  EXPECT_FALSE(missions.IsUnreceivedSeasonPass());
  EXPECT_EQ(Pass().exp(), before + 10);
}

TEST_F(SeasonPassJourney, WeeklyMissionsRestartEachWeek) {
  Open("season_pass");
  Stored().mutable_season_pass_weekly_mission()->mutable_list()->at(1).set_complete(1);
  world.SetUnixNow(world.UnixNow() + 7 * 86400);
  Await(net::SeasonPassApi::SeasonPassTopAsync(1));
  EXPECT_EQ(Stored().season_pass_weekly_mission().list().at(1).complete(), 0u);
}

}  // namespace
}  // namespace economy
