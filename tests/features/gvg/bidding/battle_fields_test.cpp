#include "world/handlers/gvg/battle_fields.h"

#include "engine/text/format.h"
#include "net/api/bonus_api.h"
#include "net/api/gvg_api.h"
#include "net/errors/api_error_code.h"
#include "pmisc/guild.pb.h"
#include "proto/gvg.pb.h"
#include "support/journey_test.h"
#include "support/world_clock.h"
#include "world/find_or_add.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/bidding.h"
#include "world/handlers/gvg/wars.h"

namespace gvg {
namespace {

constexpr uint32_t kField = 2;  // a field without a holder
constexpr uint64_t kStrong = 1, kWeak = 4;

struct BattleFields : support::JourneyTest {
  BattleFields() {
    ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
    support::GoToWeekday(world, engine::DayOfWeek::Monday);
  }

  // Replaces the guild's bid for another field.
  void Bid(uint64_t guild, uint64_t value) {
    world.Edit(0, [=](world::Request& request) {
      auto& bid = world::FindOrAdd(*request.Shared<pmisc::GvgBidList>().mutable_list(), guild, &pmisc::GvgBid::guild_id,
                                   &pmisc::GvgBid::set_guild_id);
      bid.set_battle_field_id(kField);
      bid.set_value(value);
      bid.set_start_bid_date(request.Date());
    });
  }
  void WithdrawBid(uint64_t guild) {
    auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
    bids.erase(std::ranges::find(bids, guild, &pmisc::GvgBid::guild_id));
  }
  void EndWeek() {
    world.SetUnixNow(world.UnixNow() + 7 * 24 * 60 * 60);
    world.Edit(0, world::SettleBids);
  }
  template <class T>
  T Ask(std::function<T(world::Request&)> question) {
    T answer{};
    world.Edit(0, [&](world::Request& request) { answer = question(request); });
    return answer;
  }
  uint64_t Holder() {
    return Ask<uint64_t>([](auto& request) { return world::HolderOf(request, kField); });
  }
  uint64_t Treasury(uint64_t guild) {
    return Ask<uint64_t>([=](auto& request) { return world::GuildById(request, guild).dodo(); });
  }
  bool HasWar(uint64_t guild) {
    const auto guilds = Ask<std::vector<uint64_t>>([=](auto& request) {
      const uint32_t held = world::FieldHeldBy(request, guild);
      return world::ContendersFor(request, held != 0 ? held : world::FieldBidForBy(request, guild));
    });
    return guilds.size() == 2 && std::ranges::count(guilds, guild) == 1;
  }
  ptrdiff_t Battles() {
    return std::ranges::count(world.Shared().Get<proto::GvgHistoryList>().list(), kField,
                              &proto::GvgHistory::battle_field_id);
  }
};

TEST_F(BattleFields, SingleBidderTakesField) {
  LogIn();
  const auto battles = Battles();
  const uint64_t treasury = Treasury(kStrong);
  Bid(kStrong, 5000);
  EndWeek();
  EXPECT_EQ(Holder(), kStrong);
  EXPECT_EQ(Treasury(kStrong), treasury);
  EXPECT_EQ(Battles(), battles) << "nobody fought";
  EXPECT_GT(Stored().present_box_info().unreceived_present(), 0u) << "for taking it";
}

TEST_F(BattleFields, BidIsSettledThoughTheClockWasAheadInTheNextWeek) {
  constexpr int64_t kDay = 24 * 60 * 60;
  support::GoToWeekday(world, engine::DayOfWeek::Saturday);
  const auto pass = [this](int64_t seconds) {
    world.SetUnixNow(world.UnixNow() + seconds);
    loop.Step(0.02);
  };
  pass(kDay);
  Bid(kStrong, 5000);
  pass(-kDay);
  pass(kDay);
  EXPECT_EQ(Holder(), kStrong);
}

TEST_F(BattleFields, LateBidExtendsBidding) {
  Bid(kWeak, 20000);
  support::SetTimeOfDay(world, {11, 48, 0}, 2);  // two minutes before the end
  Open("gvg_bidding");
  Press("Cell3/button");
  Press("buttonAction");
  EXPECT_TRUE(Shows("You are too strong for \"Cinder Pass\"")) << "she can't fight there herself";
  for (const char* button : {"positiveButton", "buttonBid", "positiveButton"}) Press(button);
  EXPECT_THAT(Texts(),
              testing::Contains("Your guild has bid for \"Cinder Pass\". Minutes added: 3. Extensions left: 2."));
  Press("positiveButton");

  auto code = net::ApiErrorCode::GvgBidError;
  const auto bid = [](net::ApiErrorCode::Code* answer) -> engine::Task<> {
    *answer = net::ApiErrorCode::Get((co_await net::GvGApi::BidAsync(kField, 25'000))->error());
  };
  support::SetTimeOfDay(world, {11, 52, 0});
  Bid(kWeak, 22000);
  support::SetTimeOfDay(world, {11, 55, 59});
  Await(bid(&code));
  EXPECT_EQ(code, net::ApiErrorCode::None);
  support::SetTimeOfDay(world, {11, 59, 1});
  Await(bid(&code));
  EXPECT_EQ(code, net::ApiErrorCode::GvgBidOntOfTermError);
}

TEST_F(BattleFields, HolderHasDailyRewardCalendar) {
  constexpr uint32_t kHoldersCalendar = 4902;
  world.Edit(0, [](auto& request) { world::TakeField(request, kField, kStrong); });
  LogIn();
  Await(net::LoginBonusApi::ReceiveAsync(kHoldersCalendar));
  EXPECT_TRUE(Stored().login_bonus().list().contains(kHoldersCalendar));
}

TEST_F(BattleFields, GuestsLeaveAfterTheHoldersCalendar) {
  world.Edit(0, [](auto& request) { world::TakeField(request, kField, kStrong); });
  for (auto& [key, place] : *Stored().mutable_roriz_item_area()->mutable_list())
    place.set_lineup_return_at1("65000000");
  ChangePlayer("roriz_ap { list { key: 1 value { room_number: 1 } } }");  // without a light nobody else comes
  Open("field_normal");
  for (const char* window : {"the news", "the daily bonus", "the holders' bonus"}) {
    SCOPED_TRACE(window);
    Press("closeButton");
  }
  Press("hubQuest/button");
  Press("buttonHome");
  EXPECT_TRUE(Shows("Thanks from your guests"));
}

TEST_F(BattleFields, WarWithoutPlayersIsWonOnceByStrongerGuild) {
  const auto battles = Battles();
  const uint64_t treasury = Treasury(kWeak);
  Bid(kWeak, 9000);
  Bid(kStrong, 5000);
  EndWeek();
  EXPECT_EQ(Holder(), kStrong);
  EXPECT_EQ(Treasury(kWeak), treasury + 9000);
  world.Edit(0, world::SettleBids);
  EXPECT_EQ(Battles(), battles + 1);
  EXPECT_EQ(Treasury(kWeak), treasury + 9000);
}

TEST_F(BattleFields, GuildOfBotsWithPlayerHasWarEachWeek) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 2 }");
  LogIn();
  WithdrawBid(kStrong);  // as in older saves
  world.Edit(0, world::SettleBids);
  EXPECT_TRUE(HasWar(kStrong));

  Bid(kStrong, 20'000);                         // the deputy moves the bid to a field that nobody else wants
  support::SetTimeOfDay(world, {12, 0, 0}, 2);  // the bidding has ended
  loop.Step(0.02);
  EXPECT_TRUE(HasWar(kStrong));
  for (int week = 0; week < 3; ++week) {
    EndWeek();
    EXPECT_TRUE(HasWar(kStrong)) << week;
  }
}

TEST_F(BattleFields, RivalReturnsToGuildWithPlayer) {
  LogIn();
  Bid(kWeak, 9000);
  world.Edit(0, [](auto& request) {
    world::TakeField(request, 1, 3);  // lacks a rival, too
    world::TakeField(request, kField, kStrong);
  });
  EndWeek();
  EXPECT_EQ(Holder(), kStrong);
  EXPECT_TRUE(HasWar(kStrong));
}

TEST_F(BattleFields, GuildsOfBotsWithPlayersFightEachOther) {
  constexpr uint64_t kGuilds[] = {1, 2, 3, 4};
  for (const uint64_t guild : kGuilds) {
    world.AddPlayer(100 + guild)
        .Merge(engine::Format("proto.StoredData {{ guild_info {{ guild_id: {0} guild_member_role: 2 }} }}", guild));
    const auto field = static_cast<uint32_t>(guild);
    world.Edit(0, [=](auto& request) { world::TakeField(request, field, guild); });
  }
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 2 }");
  world.Edit(0, world::SettleBids);
  for (const uint64_t guild : kGuilds) EXPECT_TRUE(HasWar(guild)) << guild;
}

TEST_F(BattleFields, BotsBidForFieldThatAdmitsPlayers) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 2 }");
  LogIn();
  WithdrawBid(kStrong);
  Bid(kWeak, 9000);  // lacks a rival, but the player is too strong to fight there
  world.Edit(0, world::SettleBids);
  EXPECT_TRUE(HasWar(kStrong));
  EXPECT_NE(Ask<uint32_t>([](auto& request) { return world::FieldBidForBy(request, kStrong); }), kField);
}

TEST_F(BattleFields, GuildGetsBackOnlyWhatItHasPaid) {
  ChangePlayer("guild_info { guild_id: 4 guild_member_role: 2 }");
  LogIn();
  const uint64_t treasury = Treasury(kWeak);
  WithdrawBid(kWeak);
  world.Edit(0, world::SettleBids);  // the bots bid
  EXPECT_EQ(Treasury(kWeak), treasury);
  Await(net::GvGApi::BidAsync(kField, 25'000));
  EXPECT_EQ(Treasury(kWeak), treasury - 25'000);
  Bid(kStrong, 20'000);
  EndWeek();
  ASSERT_EQ(Holder(), kStrong);
  EXPECT_EQ(Treasury(kWeak), treasury);
  EXPECT_TRUE(HasWar(kWeak)) << "the bots have bid again";
  EndWeek();
  EXPECT_EQ(Treasury(kWeak), treasury);
}

TEST_F(BattleFields, RestartInNextWeekSettlesNothing) {
  Bid(kWeak, 9000);
  Bid(kStrong, 5000);
  support::SetTimeOfDay(world, {23, 59, 10}, 5);  // Saturday
  world.Edit(0, world::SettleBids);
  ASSERT_EQ(Holder(), kStrong);
  support::SetTimeOfDay(world, {12, 0, 0}, 3);
  const auto battles = Battles();
  world.Edit(0, world::SettleBids);
  EXPECT_EQ(Battles(), battles) << "the bots' new bid is for this week's war";
}

TEST_F(BattleFields, HolderWithoutBidMayWinFieldBack) {
  WithdrawBid(kWeak);
  world.Edit(0, [](auto& request) { world::TakeField(request, kField, kWeak); });
  Bid(kStrong, 5000);
  const uint64_t treasury = Treasury(kWeak);
  world.Edit(0, [](auto& request) {
    world::SettleWar(request, {.battleFieldId = kField, .guilds = {kWeak, kStrong}, .winner = kStrong});
    EXPECT_THAT(world::ContendersFor(request, kField), testing::ElementsAre(kStrong, kWeak));
  });
  EndWeek();
  EXPECT_EQ(Treasury(kWeak), treasury);
}

TEST_F(BattleFields, DisbandedGuildTakesNoField) {
  constexpr uint64_t kGone = 999;
  world.Edit(0, [](auto& request) {
    world::TakeField(request, kField, kWeak);
    world::SettleWar(request, {.battleFieldId = kField, .guilds = {kWeak, kGone}, .winner = kGone});
  });
  EXPECT_EQ(Holder(), kWeak);
}

TEST_F(BattleFields, GuildThatLosesFieldAgainMayFightUntilWeekEnds) {
  Bid(kWeak, 9000);
  Bid(kStrong, 5000);
  for (const uint64_t winner : {kStrong, kWeak}) {
    world.Edit(0, [=](auto& request) {
      world::SettleWar(request, {.battleFieldId = kField, .guilds = {kStrong, kWeak}, .winner = winner});
      EXPECT_THAT(world::ContendersFor(request, kField), testing::UnorderedElementsAre(kStrong, kWeak));
    });
  }
}

}  // namespace
}  // namespace gvg
