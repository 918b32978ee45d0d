/*
 * Checks the rules behind the battle result without opening a scene: which pages follow each
 * other, which rewards are listed, which tower stage is offered next, which ranks are visible and
 * how times are written. Where a rule depends on the kind of content, ContentOfType supplies
 * master data with two stages of that kind, and ResultOf turns a short text into the model that
 * the rule reads. The master data must be in place before the model is built. The tower rules also
 * read the player's own data and therefore run in an app fixture.
 */
#include <gmock/gmock.h>

#include "features/battle/results/rules/battle_result_model.h"
#include "features/battle/results/rules/battle_result_sequence.h"
#include "features/battle/results/rules/time_attack_util.h"
#include "features/battle/results/rules/tower_stages.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace battle {
namespace {

using proto::ContentsType;
using testing::ElementsAre;
using testing::ElementsAreArray;

// The stages 1 and 2, which belong to one content.
std::string ContentOfType(ContentsType::Enum type) {
  // A stage finds its content through its area: 1 and 2 lead to area 3 and on to content 5. Floor
  // 11 follows floor 10, so stage 2 comes after stage 1. Two tries are free, and VIP rank 1 adds
  // one. The text format also takes an enum by its number.
  return "contents { id: 5 type: " + std::to_string(type) + R"( free_count: 2 challenge_unit: 1 }
      area { id: 3 contents_id: 5 } stage { id: 1 area_id: 3 } stage { id: 2 area_id: 3 } job { id: 1 }
      ancient_tower_config { stage_id: 1 floor_no: 10 } ancient_tower_config { stage_id: 2 floor_no: 11 }
      ancient_tower_ex_config { contents_id: 5 stage_id: 1 } ancient_tower_ex_config { contents_id: 5 stage_id: 2 }
      vip { rank: 0 } vip { rank: 1 ancient_tower_limit: 1 })";
}

BattleResultModel ResultOf(const std::string& clear) { return {Record<proto::BattleClear>(clear), 1}; }

TEST(BattleResultRules, EachContentHasItsOwnPages) {
  using enum BattleResultPages;
  // Stage 404 isn't in the master data, so the type Treasure can't be found for it and the usual
  // last pages appear. In the time attack, an equal time (9 and 9) gets the plain page; only a
  // faster one (9, then 8) gets the pages for a best time.
  const struct {
    ContentsType::Enum type;
    const char* clear;
    std::vector<BattleResultPages> lastPages;
    bool isSkippable;
  } cases[] = {
      {ContentsType::Abyss, "stage_id: 1", {ClearTime, PartyMembersPage, ReliefPointPage}, true},
      {ContentsType::Treasure, "stage_id: 1", {CommonPage, RankPage}, true},
      {ContentsType::Treasure, "stage_id: 404", {PartyMembersPage, ReliefPointPage}, true},
      {ContentsType::Gods, "stage_id: 1", {DamageRankPage, PartyMembersPage, ReliefPointPage}, true},
      {ContentsType::Gods2, "stage_id: 1", {ContributionRankPage, ReliefPointPage}, true},
      {ContentsType::TowerEx, "stage_id: 1", {ClearTime, TowerButtonsPage}, false},
      {ContentsType::RiskDungeonRankingEvent, "stage_id: 1", {ClearTime, RankEventPage}, false},
      {ContentsType::TowerExTimeAttack,
       "stage_id: 1 before { fastest_clear_time: 9 } after { fastest_clear_time: 9 }",
       {TimeAttackClearTimePage, TowerButtonsPage},
       false},
      {ContentsType::TowerExTimeAttack,
       "stage_id: 1 before { fastest_clear_time: 9 } after { fastest_clear_time: 8 }",
       {TimeAttackBestTimeRewardsPage, ExperiencePage, JobLvUpPage, TimeAttackBestTimePage, TowerButtonsPage},
       false},
  };
  for (const auto& c : cases) {
    const support::MasterInTest master(ContentOfType(c.type));
    const auto sequence = BattleResultSequence::Create(ResultOf(c.clear));
    // Only the end of the sequence is compared. The expected pages must not outnumber the real
    // ones, since last() requires that many elements.
    EXPECT_THAT(std::span(sequence.pages).last(c.lastPages.size()), ElementsAreArray(c.lastPages)) << c.type;
    EXPECT_EQ(sequence.isSkippable, c.isSkippable) << c.type;
  }
}

TEST(BattleResultRules, TreasureIsAlwaysClearedAndUnknownRewardsAreSkipped) {
  const support::MasterInTest master(ContentOfType(ContentsType::Treasure));
  // The reward of type 99 has to be reported with its number, and the others must survive it.
  const support::ExpectedError error("99");
  const auto model = ResultOf(R"(stage_id: 1 battle_result: false
      rewards { key: 8 value { ok { target_type: 5 quantity: 3 } } }
      rewards { key: 6 value { ok { target_type: 5 quantity: 1 } ok { target_type: 99 } ok { target_type: 5 quantity: 2 } } })");
  // The answer says false, but a treasure battle counts as cleared anyway.
  EXPECT_EQ(model.result, BattleResult::Clear);
  std::vector<std::pair<int, uint32_t>> rewards;
  for (const auto& reward : model.rewards) rewards.emplace_back(int(reward.rewardType), reward.bonus.quantity);
  // The rewards are sorted by their key, 6 before 8, although 8 was written first. Those of one
  // key keep their order.
  EXPECT_THAT(rewards, ElementsAre(std::pair(6, 1), std::pair(6, 2), std::pair(8, 3)));
}

struct TowerResultRules : app::AppTest {};

TEST_F(TowerResultRules, OfferTheNextFloorIfATryIsLeft) {
  // The doubled braces are literal ones for Format; only {0} is replaced. The result is a clear
  // answer that itself carries the count of used tries.
  const auto used = [](int count) {
    return engine::Format(
        "stage_id: 1 stored_data {{ contents_condition {{ add {{ key: 1 value {{ contents_id: 5 target_type: 1 "
        "free_count: {0} }} }} }} }}",
        count);
  };
  // Stage id 0 means that nothing is offered. With two free tries, used(1) leaves one and used(2)
  // none, but VIP rank 1 raises the limit to three, and stage 2 is offered again. Stage 2 is the
  // last floor and has no next one. Only the time attack offers the same stage again.
  const struct {
    ContentsType::Enum type;
    std::string clear;
    uint32_t next, retry;
    int vipRank = 0, usedToday = 0;
  } cases[] = {
      {ContentsType::Tower, "stage_id: 1", 2, 0},
      {ContentsType::Tower, "stage_id: 2", 0, 0},
      {ContentsType::Tower, "stage_id: 1", 0, 0, 0, 2},
      {ContentsType::TowerEx, used(1), 2, 0},
      {ContentsType::TowerEx, used(2), 0, 0},
      {ContentsType::TowerExAnother, used(2), 2, 0, 1},
      {ContentsType::TowerEx, "stage_id: 1", 0, 0},
      {ContentsType::TowerExTimeAttack, "stage_id: 1", 2, 1},
      {ContentsType::TowerExTimeAttack, "stage_id: 2", 0, 2},
      {ContentsType::Story, "stage_id: 1", 0, 0},
  };
  for (const auto& c : cases) {
    const support::MasterInTest master(ContentOfType(c.type));
    // The current time makes the stored count one of today.
    const std::string now = app::AppDateTime::GetUtcHexText(app::AppDateTime::Now());
    support::Merge(
        support::Set("vip", engine::Format("rank: {0}", c.vipRank)) +
        support::AddOwned(
            "contents_condition", 1,
            engine::Format("contents_id: 5 target_type: 1 free_count: {0} last_update_at: '{1}'", c.usedToday, now)));
    EXPECT_EQ(NextTowerStage(ResultOf(c.clear)).Id(), c.next) << c.type << " " << c.clear;
    EXPECT_EQ(RetryTowerStage(ResultOf(c.clear)).Id(), c.retry) << c.type << " " << c.clear;
  }
}

TEST(BattleResultRules, OwnRankBelowTheListTakesItsLastRow) {
  // Six ranks are cut to four rows. For an own rank of 5, the last row shows 5 instead of 4; 2 and
  // 4 are in the list already, and with 0 no row is the player's. The first pair also fixes the
  // type of the others.
  for (const auto& [own, lastRow] : {std::pair(2u, 4u), {4, 4}, {5, 5}, {0, 4}}) {
    std::vector<ContributionRankEntry> ranks;
    for (uint32_t rank = 1; rank <= 6; ++rank) ranks.push_back({{}, rank, 0, rank == own});
    const auto visible = VisibleContributionRanks(ranks, 4);
    ASSERT_EQ(visible.size(), 4u);
    EXPECT_EQ(visible.back().rank, lastRow) << own;
  }
}

TEST(TimeAttackUtil, FormatsTimesWithTheRankingsDecimalPlaces) {
  // Zero and negative times count as no time and become dashes. More than three decimal places are
  // cut to three, digits are dropped without rounding (5999 gives 05.99), and minutes run past 59
  // instead of turning into hours.
  const struct {
    int milliseconds;
    uint32_t digits;
    const char* text;
  } cases[] = {{0, 3, "--:--.---"},    {-5, 1, "--:--.-"},    {0, 0, "--:--"},    {61234, 9, "01:01.234"},
               {1000, 3, "00:01.000"}, {5999, 2, "00:05.99"}, {5700, 0, "00:05"}, {6000000, 3, "100:00.000"}};
  for (const auto& c : cases) EXPECT_EQ(TimeAttackUtil::ToTimeString(c.milliseconds, c.digits), c.text);
}

}  // namespace
}  // namespace battle
