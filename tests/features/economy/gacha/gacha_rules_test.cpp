#include <gmock/gmock.h>

#include <list>

#include "app/text/localized_format_string.h"
#include "engine/loop/frame_loop.h"
#include "features/economy/gacha/rules/gacha_button_display.h"
#include "features/economy/gacha/rules/gacha_clock.h"
#include "features/economy/gacha/rules/gacha_emission_rates.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "features/economy/gacha/rules/gacha_reveal.h"
#include "features/economy/gacha/rules/gacha_texts.h"
#include "pmaster/equipment.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace economy {
namespace {

using app::AppDateTime;
using engine::DateTime;
using testing::ElementsAre;

class GachaRules : public support::PlayerDataTest {
 protected:
  GachaRules() {
    Master(R"(
      gacha_option { id: 1 step: 1 lump_num: 10 lump_price: 3000 gacha_pool_id: 1 fixed_lot_type: 1 fixed_lot_group: 2
                     group1_weight: 80 group2_weight: 10 group3_weight: 10 group4_weight: 99 }
      gacha_option { id: 2 step: 2 lump_num: 10 lump_price: 200 }
      gacha_option { id: 2 step: 1 lump_num: 5 lump_price: 100 }
      gacha_pool { id: 1 group_id: 0 equipment_id: 1 rarity: 6 weight: 1 }
      gacha_pool { id: 1 group_id: 1 equipment_id: 1 rarity: 3 weight: 1 }
      gacha_pool { id: 1 group_id: 2 equipment_id: 1 rarity: 4 weight: 3 }
      gacha_pool { id: 1 group_id: 3 equipment_id: 2 rarity: 4 weight: 1 }
      gacha_pool { id: 1 group_id: 3 equipment_id: 404 rarity: 4 weight: 1 }
      gacha_pickup { gacha_id: 77 }
      equipment { id: 1 equipment_category: 1 }
      equipment { id: 2 equipment_category: 1 job_id: 4 })");
    AppDateTime::SyncServerTime(monday);
  }

  GachaModel Gacha(const std::string& row, const std::string& history = "") {
    return {rows.emplace_back(Record<pmaster::Gacha>(row + " start_date: '1' end_date: '7fffffff'")),
            Record<puser::GachaHistory>(history)};
  }
  std::string HoursAgo(int hours) const {
    return "'" + AppDateTime::GetUtcHexText(monday - engine::TimeSpan::FromHours(hours)) + "'";
  }

  const DateTime monday{2026, 1, 5, 4, 0, 0};  // a game day and a week begin
  std::list<pmaster::Gacha> rows;
};

TEST_F(GachaRules, FreeDrawsGoBeforeDiscountsAndPrices) {
  using enum GachaDrawMode;
  const std::string today = HoursAgo(0), yesterday = HoursAgo(1);
  const struct {
    std::string row, history;
    GachaOffer single, lump;
  } cases[] = {
      {"", "", {Single, 300}, {Lump, 3000}},
      {"daily_free: 1 single_free: 2", "free_daily_single_date: " + yesterday, {DailyFreeSingle, 0}, {Lump, 3000}},
      {"daily_free: 1", "free_daily_single_date: " + today, {Single, 300}, {Lump, 3000}},
      {"single_free: 2 lump_free: 1", "single_count: 1", {Single, 0}, {Lump, 0}},
      {"single_free: 2 lump_free: 1", "single_count: 5 lump_count: 1", {Single, 300}, {Lump, 3000}},
      {"daily_free: 2 lump_first_discount: 1000", "", {Single, 300}, {DailyFreeLump, 0}},
      {"daily_free: 2 lump_first_discount: 1000", "free_daily_lump_date: " + today, {Single, 300}, {Lump, 2000}},
      {"lump_first_discount: 1000", "lump_count: 1", {Single, 300}, {Lump, 3000}},
      {"lump_first_discount: 5000", "", {Single, 300}, {Lump, 0}},
  };
  for (const auto& c : cases) {
    const auto gacha = Gacha("option_id: 1 single_price: 300 " + c.row, c.history);
    EXPECT_EQ(gacha.SingleOffer(), c.single) << c.row << " / " << c.history;
    EXPECT_EQ(gacha.LumpOffer(), c.lump) << c.row << " / " << c.history;
  }
}

TEST_F(GachaRules, LumpLimitResetsDailyOrWeekly) {
  const struct {
    int reset, hoursAgo, hoursAhead;
    uint32_t left;
  } cases[] = {{0, 999, 0, 1}, {1, 1, 0, 3}, {1, 0, 23, 1}, {2, 5, -1, 1}, {2, 5, 0, 3}, {2, 0, 100, 1}};
  for (const auto& c : cases) {
    const auto gacha = Gacha("option_id: 1 lump_limit_count: 3 limit_reset: " + std::to_string(c.reset),
                             "lump_limit_count: 2 lump_date: " + HoursAgo(c.hoursAgo));
    EXPECT_EQ(gacha.GetLumpLimitedRemainingCount(monday + engine::TimeSpan::FromHours(c.hoursAhead)), c.left)
        << c.reset << " " << c.hoursAgo << " " << c.hoursAhead;
  }
}

TEST_F(GachaRules, StepUpGachaEndsOrLoopsAfterItsLastStep) {
  const auto ended = GachaButtonDisplay::Lump(Gacha("option_id: 2", "step: 2")).value();
  EXPECT_EQ(std::tuple(ended.currentStep, ended.price, ended.isInteractable), std::tuple(2u, 200u, false));
  const auto looped = GachaButtonDisplay::Lump(Gacha("option_id: 2 loop_step: 1", "step: 2")).value();
  EXPECT_EQ(std::tuple(looped.currentStep, looped.price, looped.isInteractable), std::tuple(1u, 100u, true));
}

TEST_F(GachaRules, LumpButtonShowsGuaranteeLimitAndDiscount) {
  using enum GachaBalloonInfo::BalloonColor;
  const auto button = GachaButtonDisplay::Lump(Gacha("option_id: 1 lump_limit_count: 2 lump_first_discount: 1000"));
  EXPECT_THAT(
      button->balloons,
      ElementsAre(GachaBalloonInfo{Rainbow, app::Term("Gacha/BalloonRarityGroupMore", app::Term("RarityShort4"))},
                  GachaBalloonInfo{Rainbow, app::Term("Gacha/BalloonLimited", 2)},
                  GachaBalloonInfo{Red, app::Term("Gacha/BalloonDiscount", 33)}));
  EXPECT_FALSE(
      GachaButtonDisplay::Lump(Gacha("option_id: 1 lump_limit_count: 1", "lump_limit_count: 1"))->isInteractable);
  EXPECT_FALSE(GachaButtonDisplay::Lump(Gacha("id: 9999 option_id: 1 lump_limit_count: 1", "lump_limit_count: 1")));
}

TEST_F(GachaRules, EmissionRatesMergeEqualRarities) {
  const support::ExpectedError unknownPiece("pmaster.GachaPool (id: 1) can't be used");
  const GachaStepEmissionRate rates(Gacha("option_id: 1").CurrentOption());
  const auto listed = [](const GachaGroupRates& groups) {
    std::vector<std::string> lines;
    for (const auto& group : groups) {
      for (const auto& entry : group.pools) {
        const float rate = entry.GetProbability(GroupRate(group, groups), group.TotalPoolWeight());
        lines.push_back(engine::Format("{0}: {1}", entry.equipment->id(), EmissionRateText(rate)));
      }
    }
    return lines;
  };
  EXPECT_THAT(listed(rates.Normal()), ElementsAre("2: 5%", "1: 15%", "1: 80%"));
  EXPECT_THAT(listed(rates.Fixed()), ElementsAre("2: 25%", "1: 75%"));

  auto uneven = Gacha("option_id: 1").CurrentOption();
  uneven.set_group3_weight(20);
  EXPECT_GT(GachaStepEmissionRate(uneven).Normal().size(), rates.Normal().size());
}

TEST_F(GachaRules, RevealLotteriesFollowTheirWeights) {
  GachaResultAssetsSetting setting;
  setting.listFirstLineups.resize(2);
  setting.listFirstLineupTables = {{0, {40, 30, 30}}, {3, {100}}};
  setting.listSlashEffectProbability = {{1, {100}, {}, 1, 1}, {3, {60, 30, 10}, {}, 2, 2}, {5, {100}, {}, 3, 3}};
  setting.highRarityCharacterLineupRairty = 4;
  GachaResultEquipmentData reward;
  reward.bonus.rarity = proto::Rarity::Hr;

  const struct {
    int roll, slashes;
    size_t lineup;
  } cases[] = {{0, 3, 2}, {9, 3, 2}, {10, 2, 2}, {30, 2, 2}, {31, 2, 1}, {40, 1, 1}, {60, 1, 1}, {61, 1, 0}};
  for (const auto& c : cases) {
    const auto roll = [&c] { return c.roll; };
    const auto slashes = LotteryEffectNum(reward, setting, roll);
    EXPECT_EQ(std::pair(slashes.count, slashes.trigger), std::pair(c.slashes, 2)) << c.roll;
    const auto cast = LotteryCast({reward}, setting, roll);
    EXPECT_EQ(cast.firstLineupNum, c.lineup) << c.roll;
    EXPECT_EQ(cast.isHighRarity, c.roll == 0) << c.roll;
    EXPECT_EQ(cast.CutSceneCount(), 4);
  }
}

TEST_F(GachaRules, BannersShowTheRemainingTimeOfTheLastDays) {
  const auto after = [](double minutes) { return RemainingTimeOf(engine::TimeSpan::FromMinutes(minutes)); };
  EXPECT_FALSE(after(9 * 24 * 60));
  EXPECT_FALSE(after(-1));
  EXPECT_FALSE(after(9 * 24 * 60 - 1).value().isUrgent);
  EXPECT_FALSE(after(60).value().isUrgent);
  EXPECT_TRUE(after(59).value().isUrgent);
}

TEST_F(GachaRules, NewGameDayIsReportedOnce) {
  AppDateTime::SyncServerTime(monday - engine::TimeSpan::FromSeconds(2));
  const GachaClock clock;
  int days = 0;
  const rx::Guard counting(clock.ObserveChangeAppdate().Subscribe([&days](auto) { ++days; }));
  for (int i = 0; i < 20; ++i) engine::FrameLoop::Current().Step(0.25);
  EXPECT_EQ(days, 1);
}

}  // namespace
}  // namespace economy
