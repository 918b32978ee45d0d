#include "features/gvg/session/war_sgl.h"

#include "app/context/guild_context.h"
#include "net/api/guild_api.h"
#include "net/api/gvg_api.h"
#include "pmisc/gvg.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "support/heard_sounds.h"
#include "support/journey_test.h"
#include "support/world_clock.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/war/war_host.h"

namespace gvg {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

struct BiddingJourney : support::JourneyTest {
  // The player leads a guild with the second highest bid for the ford.
  BiddingJourney() { ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }"); }

  pmisc::GvgBid BidOfGuild() {
    for (const auto& bid : world.Shared().Get<pmisc::GvgBidList>().list())
      if (bid.guild_id() == 1) return bid;
    return {};
  }
};

TEST_F(BiddingJourney, BidIsRaisedAfterRefusedRequest) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  EXPECT_THAT(Texts(), Contains("Your bid: place 2"));
  Press("buttonAction");
  Press("numberButtons.4/buttonUp");  // adds 1,000
  EXPECT_THAT(Texts(), Contains("25,001"));
  RefuseNext("/gvg/bid");
  Press("buttonBid");
  Press("positiveButton");
  EXPECT_EQ(BidOfGuild().value(), 20000u);
  Press("buttonBid");
  EXPECT_THAT(Texts(), Contains("Your guild has the highest bid for \"The Lowwater Ford\"."));
  Press("positiveButton");
  EXPECT_EQ(BidOfGuild().value(), 25001u);
  EXPECT_THAT(Texts(), Contains("Your bid: place 1"));

  Press("buttonAction");
  Press("buttonBid");
  EXPECT_THAT(Texts(), Contains("Your guild has the highest bid already."));
}

TEST_F(BiddingJourney, QuestionNamesTheBidAndWhatMovingCosts) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  for (const char* button : {"Cell2/button", "buttonAction", "buttonBid"}) Press(button);
  WaitForText("New bid: 30,000\nLost by moving the bid: 1,000");
}

TEST_F(BiddingJourney, BidThatAnotherMemberHasJustRaisedIsNotMoved) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  for (const char* button : {"Cell2/button", "buttonAction", "buttonBid"}) Press(button);
  auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
  std::ranges::find(bids, 1u, &pmisc::GvgBid::guild_id)->set_value(26'000);
  Press("positiveButton");
  EXPECT_TRUE(Shows("Another member has just bid"));
  EXPECT_EQ(BidOfGuild().value(), 26'000u);
}

TEST_F(BiddingJourney, BidIsLimitedByGuildTreasury) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  LogIn();
  for (const uint64_t value : {uint64_t{1'000'000'000}, UINT64_MAX, UINT64_MAX - 20'000}) {
    const auto bid = net::GvGApi::BidAsync(1, value).InBackground();
    Await(bid);
    EXPECT_EQ(BidOfGuild().value(), 20'000u) << value;
  }
}

TEST_F(BiddingJourney, HigherBidOfOthersCanBeAnswered) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  const auto raise = [this](uint64_t guild, uint64_t value) {
    auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
    std::ranges::find(bids, guild, &pmisc::GvgBid::guild_id)->set_value(value);
  };
  raise(1, 30'000);
  Open("gvg_bidding");
  EXPECT_TRUE(Shows("Your bid: place 1"));
  raise(4, 35'000);
  WaitForText("Another guild bids more than yours for \"The Lowwater Ford\".");
  EXPECT_TRUE(Shows("Your bid: place 2"));
  for (const char* button : {"buttonAction", "buttonBid", "positiveButton"}) Press(button);
  EXPECT_EQ(BidOfGuild().value(), 35'001u);
}

TEST_F(BiddingJourney, OnlyBidderIsPromisedFieldButNoWar) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
  std::ranges::find(bids, 4u, &pmisc::GvgBid::guild_id)->set_battle_field_id(5);
  Open("gvg_bidding");
  EXPECT_TRUE(Shows("Your bid: place 1"));
  EXPECT_FALSE(Shows("Will fight"));
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  WaitForText("No battle: the field falls to Lantern Watch when the week ends.");
  Await(net::GuildApi::DetailAsync());
  const auto guild = app::GuildContext::Instance().GuildDetail();
  EXPECT_EQ(guild->gvg_battle_field().battle_field_id(), 0u);  // or its hall would announce a war
}

TEST_F(BiddingJourney, GuildThatTakesFieldIsNotOverbid) {
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
  std::ranges::find(bids, 1u, &pmisc::GvgBid::guild_id)->set_value(30'000);
  Open("gvg_bidding");
  EXPECT_TRUE(Shows("Your guild fights here"));
  world.Edit(0, [](auto& request) { world::TakeField(request, 1, 1); });  // others have won the war
  WaitForText("Your guild's field");
  for (int frame = 0; frame < 60; ++frame) {  // a message would appear a moment later
    loop.Step(1.0 / 60);
    ASSERT_FALSE(Shows("Another guild bids more than yours"));
  }
}

TEST_F(BiddingJourney, OpenDialogFollowsBidsOfOthers) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  Press("buttonAction");
  Press("numberButtons.4/buttonUp");  // a thousand more
  EXPECT_TRUE(Shows("25,001"));
  auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
  std::ranges::find(bids, 4u, &pmisc::GvgBid::guild_id)->set_value(35'000);
  WaitForText("36,001");
  for (const char* button : {"buttonBid", "positiveButton"}) Press(button);
  EXPECT_EQ(BidOfGuild().value(), 36'001u);
}

TEST_F(BiddingJourney, PressRightAfterTheBidHasJumpedDoesNotCount) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  Press("buttonAction");
  const auto point = engine::simulation::FindTouchablePoint(*journey::FindTouchable("buttonBid")).value();
  auto& bids = *world.Shared().Get<pmisc::GvgBidList>().mutable_list();
  std::ranges::find(bids, 4u, &pmisc::GvgBid::guild_id)->set_value(35'000);
  WaitForText("35,001");
  engine::simulation::PressAt(point);
  player.Wait(2);
  EXPECT_EQ(BidOfGuild().value(), 20'000u);
  for (const char* button : {"buttonBid", "positiveButton"}) Press(button);
  EXPECT_EQ(BidOfGuild().value(), 35'001u);
}

TEST_F(BiddingJourney, FieldShowsHolderAndPastBattles) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  Press("Cell0/button");
  EXPECT_THAT(Texts(), Contains("Crown of Embers"));
  Press("buttonHistory");
  EXPECT_THAT(Texts(), Contains("60.43 %"));
  Press("buttonHistory");
  Press("rootLeader/guildSymbolIcon/button");
  EXPECT_EQ(Scene(), "guild_top");
  Press("back");
  EXPECT_THAT(Texts(), Contains("Crown of Embers")) << "the field is still selected";
}

TEST_F(BiddingJourney, OnlyTapsThatChooseAreHeard) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  Open("gvg_bidding");
  EXPECT_TRUE(journey::FindTouchable("Cell0/guildSymbolIcon/button"));
  EXPECT_FALSE(journey::FindTouchable("Cell1/guildSymbolIcon/button")) << "the player's own guild";
  support::HeardSounds heard;
  const auto heardFrom = [&](const char* button) {
    heard.cues.clear();
    Press(button);
    return heard.cues;
  };
  EXPECT_THAT(heardFrom("Cell2/button"), ElementsAre("se_ui_sys_05"));
  EXPECT_THAT(heardFrom("Cell2/button"), IsEmpty()) << "the field is selected already";
}

TEST_F(BiddingJourney, WinnerOfGuildBattleHoldsField) {
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  Open("gvg_bidding");
  EXPECT_THAT(Texts(), Contains("Your guild fights here"));
  const support::HeardSounds heard;
  Press("buttonAction");
  EXPECT_EQ(std::ranges::count(heard.cues, "se_ui_sys_02"), 1) << "the confirm sound";
  WaitUntil([] { return WarSgl::Instance().myState == eWarState::War; });
  auto& own = WarSgl::Instance();
  EXPECT_EQ(own.GetWar()->gvgBattleFieldId, 1);
  EXPECT_EQ(own.GetTeam().guildInfo.name, "Lantern Watch");
  world.Wars().End(eWarEndReason::BreakFortress, own.GetPlayer()->team);
  WaitUntil([] { return std::ranges::count(Texts(), "Victory") == 1; });
  Press("battleFinishButton");
  WaitUntil([] { return Scene() == "gvg_bidding"; });
  Settle();
  EXPECT_THAT(Texts(), Contains("Guild war: your field"));
  Press("buttonHistory");
  EXPECT_THAT(Texts(), Contains("Victory"));
}

TEST_F(BiddingJourney, WarHasAResultThoughTheWorldCloses) {
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  Open("gvg_bidding");
  Press("buttonAction");
  WaitUntil([] { return WarSgl::Instance().myState == eWarState::War; });
  const auto results = [this] { return world.Shared().Get<proto::GvgHistoryList>().list_size(); };
  const int before = results();
  world.Finish();
  EXPECT_EQ(results(), before + 1);
}

TEST_F(BiddingJourney, WarThatEndsAfterItsWeekDecidesNothing) {
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  Open("gvg_bidding");
  Press("buttonAction");
  const auto& own = WarSgl::Instance();
  WaitUntil([&own] { return own.myState == eWarState::War; });
  world.SetUnixNow(world.UnixNow() + 3 * 24 * 60 * 60);  // the computer has slept
  uint64_t holder = 0;
  world.Edit(0, [&holder](auto& request) {
    world::SettleBids(request);
    holder = world::HolderOf(request, 1);
  });
  const bool isRed = own.GetWar()->TeamOf(eTeam::Red).guildInfo.guildId == holder;
  world.Wars().End(eWarEndReason::BreakFortress, isRed ? eTeam::Blue : eTeam::Red);
  world.Edit(0, [holder](auto& request) { EXPECT_EQ(world::HolderOf(request, 1), holder); });
}

TEST_F(BiddingJourney, LeaderCanGiveUpFieldBeforeNextBidding) {
  support::GoToWeekday(world, engine::DayOfWeek::Sunday);
  support::SetTimeOfDay(world, {9, 0, 0});
  world.Edit(0, [](auto& request) { world::TakeField(request, 1, 1); });
  Open("gvg_bidding");
  for (const char* button : {"buttonAbandon", "positiveButton", "positiveButton", "positiveButton"}) Press(button);
  world.Edit(0, [](auto& request) { EXPECT_EQ(world::HolderOf(request, 1), 0u); });
  EXPECT_TRUE(Shows("Nobody holds this field"));
}

TEST_F(BiddingJourney, PlayerWithoutGuildReturnsHome) {
  Stored().clear_guild_info();
  LogIn();
  for (const std::string scene : {"gvg_bidding", "gvg_training"}) {
    scene::Transition::Jump(scene);
    player.Touch("positiveButton");
    WaitForScene("field_normal");
    player.CloseArrivalDialogs();
  }
}

}  // namespace
}  // namespace gvg
