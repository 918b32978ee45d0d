#include "app/context/guild_context.h"
#include "features/gvg/bidding/rules/battle_history.h"
#include "features/gvg/bidding/rules/bid_offer.h"
#include "features/gvg/bidding/rules/bidding.h"
#include "features/gvg/bidding/rules/bidding_action.h"
#include "support/player_data.h"

namespace gvg {
namespace {

using app::AppDateTime;
using engine::DateTime;
using State = GvGBiddingDates::State;
using Kind = GvGBiddingAction::Kind;

// Bidding is from Monday to Thursday midnight, and the battle on Saturday from 20:00 to 21:00; the fields open ten
// minutes earlier. The player's guild is 7. 2 June 2025 is a Monday.
struct BiddingRules : support::PlayerDataTest {
  BiddingRules() { Start(6, "20:00:00"); }

  void Start(int battleDay, const std::string& battleTime) {
    Master(engine::Format("gvg {{ id: 1 gvg_bid_id: 3 start_battle_day: {0} start_battle_time: '{1}' "
                          "battle_period_minutes: 60 }} "
                          "gvg_bid {{ id: 3 start_bid_day: 1 start_bid_time: '00:00:00' bid_period_minutes: 4320 }} "
                          "gvg_battle_field {{ id: 1 gvg_id: 1 battle_field_contents_id: 1 }} "
                          "gvg_battle_field {{ id: 2 gvg_id: 1 battle_field_contents_id: 2 }} "
                          "gvg_battle_field {{ id: 3 gvg_id: 1 battle_field_contents_id: 2 }} "
                          "gvg_battle_field {{ id: 4 gvg_id: 2 battle_field_contents_id: 2 }} "
                          "gvg_battle_field_contents {{ id: 1 rarity: 1 min_bid_value: 1000 winner_login_bonus_id: 9 "
                          "territory_occupation_reward_group_id: 1 }} "
                          "gvg_battle_field_contents {{ id: 2 rarity: 5 min_bid_value: 2000 winner_login_bonus_id: 9 "
                          "territory_occupation_reward_group_id: 1 }} "
                          "login_bonus_group {{ id: 1 }} login_bonus {{ login_bonus_group_id: 1 }} reward_group {{ id: "
                          "1 }} reward {{ "
                          "id: 1 }} text_lang {{ id: 1 }}",
                          battleDay, battleTime) +
           support::Constant("gvg_entry_available_phase", "10") + support::Constant("gvg_bid_penalty_rate", "0.05"));
    AppDateTime::SyncServerTime(DateTime(2025, 6, 3, 12));
    SetGuild("role: 1");
  }

  static void SetGuild(const std::string& more) {
    app::GuildContext::Instance().Update(
        std::make_shared<proto::GuildDetail>(Record<proto::GuildDetail>("guild { id: 7 dodo: 5000 } " + more)));
  }
  static proto::GvgBidTopFieldList List(const std::string& text) { return Record<proto::GvgBidTopFieldList>(text); }
  static std::string End(DateTime end) { return AppDateTime::GetUtcHexText(end); }
};

TEST_F(BiddingRules, PhasesFollowWeek) {
  const struct {
    DateTime now;
    State state;
  } cases[] = {
      {{2025, 6, 1, 12}, State::None},
      {{2025, 6, 2}, State::Bidding},
      {{2025, 6, 5}, State::Bidding},
      {{2025, 6, 5, 0, 0, 1}, State::Interval},
      {{2025, 6, 7, 19, 50}, State::IntervalBattleEnter},
      {{2025, 6, 7, 20}, State::Battle},
      {{2025, 6, 7, 21}, State::Battle},
      {{2025, 6, 7, 21, 0, 1}, State::None},
  };
  for (const auto& c : cases) EXPECT_EQ(GvGBiddingDates::At(c.now).StateAt(c.now), c.state) << c.now.ToString();
  EXPECT_EQ(GvGBiddingDates::At({2025, 6, 7, 21, 0, 1}).bidStart, DateTime(2025, 6, 9));
}

TEST_F(BiddingRules, BattleContinuesIntoNextWeek) {
  Start(6, "23:30:00");
  EXPECT_EQ(GvGBiddingDates::At({2025, 6, 8, 0, 15}).StateAt({2025, 6, 8, 0, 15}), State::Battle);
  Start(8, "20:00:00");  // the following Monday
  EXPECT_EQ(GvGBiddingDates::At({2025, 6, 9, 20, 15}).StateAt({2025, 6, 9, 20, 15}), State::Battle);
}

TEST_F(BiddingRules, PhaseChangeIsEmittedOnce) {
  GvGBiddingSchedule schedule;
  const auto& states = Collect(schedule.ObserveChangeState());
  for (const DateTime now : {DateTime(2025, 6, 3), DateTime(2025, 6, 4), DateTime(2025, 6, 7, 20, 30)}) {
    AppDateTime::SyncServerTime(now);
    schedule.UpdateTimer();
  }
  EXPECT_THAT(states, testing::ElementsAre(State::Bidding, State::Battle));
}

TEST_F(BiddingRules, RemainingTimeCountsHoursOfAllDays) {
  EXPECT_EQ(GvGBiddingUtils::GetStringRemainingTime({2025, 6, 4, 14, 3, 4}), "26:03:04");
  EXPECT_EQ(GvGBiddingUtils::GetStringRemainingTime({2025, 6, 1}), "00:00:00");
}

TEST_F(BiddingRules, ExtendableEndIsCheckedAgain) {
  GvGBidding bidding;
  const auto& checks = Collect(bidding.Schedule().ObserveCheckEndBidding());
  const std::string list = "end_time_map { key: 1 value: '" + End({2025, 6, 5, 0, 5}) + "' }";
  AppDateTime::SyncServerTime({2025, 6, 5});
  bidding.SetFieldList(List(list));
  const auto& field = *bidding.Find(1);
  AppDateTime::SyncServerTime({2025, 6, 5, 0, 6});
  EXPECT_TRUE(bidding.Schedule().IsInBidding(field, true));
  EXPECT_EQ(checks.size(), 1u);
  bidding.SetFieldList(List(list));
  EXPECT_FALSE(bidding.Schedule().IsInBidding(field, true));
  EXPECT_EQ(checks.size(), 1u);
}

TEST_F(BiddingRules, MissingOrOldBidEndIsReplacedByThisWeeks) {
  for (const std::string& list : {"end_time_map { key: 1 value: '" + End({2025, 5, 29}) + "' }", std::string()}) {
    GvGBidding bidding;
    const auto& checks = Collect(bidding.Schedule().ObserveCheckEndBidding());
    AppDateTime::SyncServerTime({2025, 6, 6});
    bidding.SetFieldList(List(list));
    EXPECT_EQ(bidding.Find(1)->bidEndDate, DateTime(2025, 6, 5));
    EXPECT_FALSE(bidding.Schedule().IsInBidding(*bidding.Find(1), true));
    EXPECT_TRUE(checks.empty()) << "it would be asked for again and again";
  }
}

TEST_F(BiddingRules, SelectsFieldThatConcernsGuildFirst) {
  const struct {
    std::string guild;
    uint32_t remembered, selected;
  } cases[] = {{"", 0, 2},
               {"gvg_bidding_field_id: 3", 0, 3},
               {"gvg_leader_field_id: 1 gvg_bidding_field_id: 3", 0, 1},
               {"gvg_leader_field_id: 1", 3, 3},
               {"", 99, 2}};
  for (const auto& c : cases) {
    SetGuild(c.guild);
    GvGBidding bidding;
    bidding.StartUp(c.remembered);
    EXPECT_EQ(bidding.Selected()->battleFieldId, c.selected) << c.guild;
  }
}

TEST_F(BiddingRules, HolderMeetsHighestBidder) {
  const struct {
    bool isMatching, hasHolder, isHolder;
    int rank;
    bool mayEnter;
  } cases[] = {{false, false, false, 1, false}, {false, true, true, 0, false}, {true, true, true, 0, true},
               {true, true, false, 1, true},    {true, true, false, 2, false}, {true, false, false, 2, true},
               {true, false, false, 3, false},  {true, false, false, 0, false}};
  for (const auto& c : cases) {
    SetGuild(c.isHolder ? "gvg_leader_field_id: 1" : "");
    GvGBidding bidding;
    bidding.StartUp(1);
    bidding.SetFieldList(
        List(engine::Format("battle_matching_status_map {{ key: 1 value: {0} }} own_guild_bid {{ battle_field_id: {1} "
                            "}} own_guild_bid_rank: {2}",
                            c.isMatching ? "true" : "false", c.rank == 0 ? 0 : 1, c.rank)));
    bidding.SetFieldDetail(1, Record<proto::GvgBidTop>(
                                  c.hasHolder ? c.isHolder ? "leader_guild { id: 7 }" : "leader_guild { id: 8 }" : ""));
    EXPECT_EQ(bidding.IsEnableEnterBattleField(*bidding.Find(1)), c.mayEnter)
        << c.isMatching << c.hasHolder << c.isHolder << c.rank;
  }
}

TEST_F(BiddingRules, LargeButtonFollowsWeek) {
  const std::string end = "end_time_map { key: 1 value: '" + End({2025, 6, 5}) + "' } ";
  const std::string matched = "battle_matching_status_map { key: 1 value: true } ";
  const std::string first = "own_guild_bid { battle_field_id: 1 } own_guild_bid_rank: 1 ";
  const struct {
    DateTime now;
    std::string guild, list;
    Kind kind;
  } cases[] = {
      {{2025, 6, 1}, "", end, Kind::DeActive},
      {{2025, 6, 3}, "", end, Kind::Bid},
      {{2025, 6, 3}, "gvg_leader_field_id: 1", end, Kind::WaitEntry},
      {{2025, 6, 6}, "", end, Kind::WaitEntry},
      {{2025, 6, 6}, "gvg_leader_field_id: 1", end, Kind::WaitEntry},
      {{2025, 6, 7, 19, 55}, "", end + matched, Kind::WaitBattle},
      {{2025, 6, 7, 19, 55}, "", end + matched + first, Kind::EntryToStart},
      {{2025, 6, 7, 20, 30}, "", end + matched + first, Kind::EntryToEnd},
      {{2025, 6, 7, 20, 30}, "", end + matched, Kind::DeActiveInProgress},
      {{2025, 6, 7, 20, 30}, "", end, Kind::DeActive},  // nobody fights for this field
  };
  for (const auto& c : cases) {
    AppDateTime::SyncServerTime(c.now);
    SetGuild(c.guild);
    GvGBidding bidding;
    bidding.StartUp(1);
    bidding.SetFieldList(List(c.list));
    EXPECT_EQ(GvGBiddingAction::Of(bidding, *bidding.Find(1)).kind, c.kind) << c.now.ToString() << c.guild;
  }
}

TEST_F(BiddingRules, MovedBidIsRefundedLessPenalty) {
  const struct {
    std::string guild, list;
    int64_t start, penalty, available;
  } cases[] = {
      {"", "", 1000, 0, 5000},
      {"", "max_bid_map { key: 1 value { bid { value: 1000 } guild { id: 8 } } }", 1001, 0, 5000},
      {"gvg_bidding_field_id: 2", "own_guild_bid { battle_field_id: 2 value: 2000 }", 1000, 100, 6900},
      {"gvg_bidding_field_id: 1", "own_guild_bid { battle_field_id: 1 value: 2000 }", 1000, 0, 7000},
      {"", "own_guild_bid { battle_field_id: 2 value: 2000 }", 1000, 100, 6900},  // another deputy has just bid
  };
  for (const auto& c : cases) {
    SetGuild(c.guild);
    GvGBidding bidding;
    bidding.SetFieldList(List(c.list));
    const auto offer = GvGBidOffer::For(bidding, *bidding.Find(1));
    EXPECT_EQ(offer.startBidValue, c.start) << c.list;
    EXPECT_EQ(offer.commision, c.penalty) << c.list;
    EXPECT_EQ(offer.available, c.available) << c.list;
  }
}

TEST_F(BiddingRules, InvalidBidsAreNotSent) {
  const DateTime bidding{2025, 6, 3}, extension{2025, 6, 5, 0, 1};
  const struct {
    DateTime now;
    std::string guild;
    uint64_t highestBidder;
    int64_t value;
    GvGBidCheck check;
  } cases[] = {
      {bidding, "role: 1", 8, 2000, GvGBidCheck::MayBid},
      {bidding, "role: 0", 8, 2000, GvGBidCheck::NoPermission},
      {bidding, "role: 1", 8, 5001, GvGBidCheck::TooExpensive},
      {bidding, "role: 1", 7, 2000, GvGBidCheck::HasHighestBid},
      {bidding, "role: 2 gvg_bidding_field_id: 2", 8, 2000, GvGBidCheck::MovesBid},
      {extension, "role: 1", 8, 2000, GvGBidCheck::NotBiddingBefore},
      {extension, "role: 1 gvg_bidding_field_id: 2", 8, 2000, GvGBidCheck::CannotMoveNow},
      {extension, "role: 1 gvg_bidding_field_id: 1", 8, 2000, GvGBidCheck::MayBid},
  };
  for (const auto& c : cases) {
    AppDateTime::SyncServerTime(c.now);
    SetGuild(c.guild);
    GvGBidding fields;
    fields.SetFieldList(
        List(engine::Format("max_bid_map {{ key: 1 value {{ guild {{ id: {0} }} }} }}", c.highestBidder)));
    EXPECT_EQ(CheckBid(fields, *fields.Find(1), c.value), c.check) << c.guild << " " << c.now.ToString();
  }
}

TEST(BidDigits, ChangeWithoutCarry) {
  EXPECT_EQ(TurnDigit(105, 3, 1, 9999), 1105);
  EXPECT_EQ(TurnDigit(105, 2, -1, 9999), 5);
  EXPECT_EQ(TurnDigit(9, 0, 1, 9999), 0);
  EXPECT_EQ(TurnDigit(0, 2, -1, 9999), 900);
  EXPECT_EQ(TurnDigit(4000, 3, 1, 4000), 4000) << "as far as the guild can pay";
}

TEST(BattleHistory, FormerHolderIsOnTheLeft) {
  const auto battle = Record<proto::GvgHistory>(
      "guild1_id: 1 guild1_score: 1 guild1_name: 'A' guild2_id: 2 guild2_score: 2 guild2_name: 'B' winner_guild_id: 1 "
      "pre_leader_guild_id: 2");
  const auto sides = SidesOf(battle);
  EXPECT_EQ(sides[0].name, "B");
  EXPECT_TRUE(sides[0].isLeader && !sides[0].isWinner && sides[1].isWinner);
  EXPECT_EQ(sides[0].share, "66.67");
  EXPECT_EQ(sides[1].share, "33.33");
  EXPECT_EQ(SidesOf(battle, 1)[0].name, "A");
  EXPECT_EQ(SidesOf(Record<proto::GvgHistory>("guild1_score: 5"))[0].share, "99.99");
  EXPECT_EQ(SidesOf(proto::GvgHistory())[0].share, "00.00");
}

}  // namespace
}  // namespace gvg
