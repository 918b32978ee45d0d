#include "app/text/number_text.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/text.h"
#include "journey/walker.h"
#include "net/api/battle_api.h"
#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "net/api/player_api.h"
#include "net/api/shop_api.h"
#include "pmisc/guild.pb.h"
#include "pmisc/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/field.pb.h"
#include "proto/gvg.pb.h"
#include "proto/reward.pb.h"
#include "scene/args/dungeon_args.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/gve.h"
#include "world/referee/battles.h"

namespace guild {
namespace {

using testing::Contains;

struct GvEJourney : support::JourneyTest {
  static constexpr uint32_t kAssaultOrder = 520142;

  GvEJourney() { ChangePlayer("guild_info { guild_id: 1 guild_name: 'Lantern Watch' guild_member_role: 1 }"); }

  // Opens the contest at that hour and takes the announcements away.
  void OpenAt(int hour, int day = 0) {
    support::SetTimeOfDay(world, {hour, 0, 0}, day);
    Open("gve_top");
    while (journey::FindTouchable("GvEAnnouncementView(Clone)/closeButton"))
      Press("GvEAnnouncementView(Clone)/closeButton");
  }
  void WinBattleAndSeePoints() {
    Press("buttonBattle");
    world.Battles().ForceWin();
    player.Touch("activeButton");
    WaitForScene("battle_result");
    while (!Shows("Hunt points")) {
      player.Wait(1);
      if (journey::FindTouchable("tapNextButton")) player.Touch("tapNextButton");
    }
    player.Wait(2);  // the rows come one after another
  }
};

TEST_F(GvEJourney, WonBattleEarnsPoints) {
  OpenAt(11);
  EXPECT_TRUE(Shows("Round ends in 11:00"));
  Press("buttonBattle");
  EXPECT_TRUE(Shows("The ditch"));
  world.Battles().ForceWin();
  player.Touch("activeButton");
  FinishBattle("dungeon_gve");
  Press("topButton");
  const auto& earned = world.Shared().Get<pmisc::GveMemberHistoryList>().list();
  ASSERT_FALSE(earned.empty());
  EXPECT_TRUE(Shows(app::ToCommaString(int64_t(earned.rbegin()->ep()))));
  Press("back");
  EXPECT_NE(Scene(), "dungeon_gve");
}

TEST_F(GvEJourney, ResultRowsAddUpToTotal) {
  OpenAt(11);
  Await(net::ShopApi::BuyAsync(kAssaultOrder, 1, 0, false));
  WinBattleAndSeePoints();
  const auto points = [](const std::string& label) {
    std::string digits = engine::simulation::FindVisible(label).Get<engine::Text>()->String();
    std::erase(digits, ',');
    return std::stoi(digits);
  };
  EXPECT_TRUE(Shows("Assault order"));
  EXPECT_EQ(points("monsterPointLabel") + points("timeBonusLabel") + points("boostBonusLabel"),
            points("totalPointsLabel"));
  FinishBattle("dungeon_gve");
}

TEST_F(GvEJourney, BotsOrderAssaultForPlainMembers) {
  Stored().mutable_guild_info()->set_guild_member_role(proto::GuildMemberRole::Member);
  OpenAt(14);  // the middle of the round
  WinBattleAndSeePoints();
  EXPECT_TRUE(Shows("Assault order"));
}

TEST_F(GvEJourney, ShowsStartOfNextRound) {
  OpenAt(23);
  EXPECT_TRUE(Shows("Next round: "));
  EXPECT_FALSE(journey::FindTouchable("buttonBattle"));
}

TEST_F(GvEJourney, FormerMemberCannotFight) {
  OpenAt(11);
  Press("buttonBattle");
  Stored().mutable_guild_info()->Clear();  // the client hasn't heard it yet
  player.Touch("activeButton");
  Press("positiveButton");
  EXPECT_FALSE(world.Battles().LastFight());
  EXPECT_EQ(Scene(), "dungeon_gve");

  Await(net::PlayerApi::PlayerSync());
  WaitForText("You don't belong to a guild.");
}

TEST_F(GvEJourney, ResultIsAnnouncedOnceAndStaysInLog) {
  support::SetTimeOfDay(world, {7, 0, 0});
  Open("gve_top");
  EXPECT_TRUE(Shows("Round 2"));
  Press("GvEAnnouncementView(Clone)/closeButton");
  EXPECT_FALSE(journey::FindTouchable("GvEAnnouncementView(Clone)/closeButton"));

  RefuseNext("/gve/history");
  Press("buttonBattleLog");
  Press("positiveButton");
  Press("buttonBattleLog");
  EXPECT_THAT(Texts(), Contains("Round 1"));
  Press("closeButton");
  Press("back");
  scene::Transition::Jump("gve_top");
  Settle();
  EXPECT_FALSE(journey::FindTouchable("GvEAnnouncementView(Clone)/closeButton"));
}

TEST_F(GvEJourney, RankingOpensProfilesAndGuilds) {
  OpenAt(11);
  Press("buttonRanking");
  RefuseNext("/ranking/list");
  Press("Players/buttonTab");
  Press("positiveButton");
  Press("Guilds/buttonTab");
  Press("Players/buttonTab");
  Press("Cell0/button");
  Press("guildButton");
  EXPECT_THAT(Scene(), testing::StartsWith("guild_"));
}

TEST_F(GvEJourney, EndedRoundIsPaidOnce) {
  const auto presents = [this] { return world.Player().Get<proto::PresentBoxList>().list_size(); };
  support::SetTimeOfDay(world, {12, 0, 0});
  LogIn();
  const int before = presents();
  Await(net::GvEApi::TopAsync());
  EXPECT_EQ(presents(), before) << "the rounds before the player came";
  support::SetTimeOfDay(world, {23, 0, 0});
  int64_t shown = 0;
  others << net::FieldApi::RequestFiledPlayerDetailsAsync({}).Subscribe(
      [&shown](const auto& home) { shown = home->present_box_count(); });
  WaitUntil([&shown] { return shown != 0; });
  const int received = presents();
  EXPECT_GT(received, before);
  EXPECT_EQ(shown, received + world.Player().Get<proto::PresentBoxList>().accountlist_size());
  Await(net::GvEApi::TopAsync());
  EXPECT_EQ(presents(), received);
}

TEST_F(GvEJourney, RoundsBeforeEntryAreNotPaid) {
  world.Shared().Get<pmisc::GveList>().Clear();
  world.Player().Get<pmisc::GveMemberHistory>().set_guild_id(1);  // not a new member
  support::SetTimeOfDay(world, {12, 0, 0});
  LogIn();
  Await(net::GuildLoginApi::LoginDailyAsync());
  const int before = world.Player().Get<proto::PresentBoxList>().list_size();
  Await(net::GvEApi::TopAsync());
  EXPECT_EQ(world.Player().Get<proto::PresentBoxList>().list_size(), before);
}

TEST_F(GvEJourney, DungeonWithoutOpenAreasLeadsBack) {
  LogIn();
  support::AddMasterRows(
      "text_lang { id: 1 text: 'The siege' }"
      "contents { id: 9018 type: 18 text_name: 1 open_date: '1' close_date: '7fffffff' }");
  scene::Transition::Jump("dungeon_gve", std::make_shared<scene::DungeonSceneParameter>(9018));
  Settle();
  EXPECT_TRUE(Shows("No place is open here now."));
  Press("positiveButton");
  EXPECT_NE(Scene(), "dungeon_gve");
}

TEST_F(GvEJourney, GuildEntersWithVisitToHall) {
  world.Shared().Get<pmisc::GveList>().Clear();
  support::SetTimeOfDay(world, {12, 0, 0});
  Open("gve_top");
  EXPECT_TRUE(Shows("Your guild hasn't entered yet. Visit it to take part."));
  EXPECT_FALSE(journey::FindTouchable("buttonBattle"));
  scene::Transition::Jump("guild_joined_top");
  Settle();
  Press("positiveButton");
  scene::Transition::Jump("gve_top");
  Settle();
  EXPECT_TRUE(Shows("Round ends in"));
}

TEST_F(GvEJourney, AssaultOrdersAreLimitedPerContest) {
  support::SetTimeOfDay(world, {12, 0, 0});
  LogIn();
  const auto given = [this] { return world.Shared().Get<pmisc::GveList>().list(0).assult_bust_cnt(); };
  Await(net::GuildLoginApi::LoginDailyAsync());
  Await(net::ShopApi::BuyAsync(kAssaultOrder, 1, 0, false));
  EXPECT_EQ(given(), 1u);

  world.Player().Get<pmisc::GuildMember>().clear_login_reward_received_at();  // as on the next day
  Await(net::GuildLoginApi::LoginDailyAsync());
  EXPECT_EQ(given(), 1u);
}

TEST_F(GvEJourney, AssaultOrderStaysWithGuild) {
  constexpr uint64_t kOther = 8;
  support::SetTimeOfDay(world, {12, 0, 0});
  LogIn();
  world.AddPlayer(kOther);
  Await(net::ShopApi::BuyAsync(kAssaultOrder, 1, 0, false));
  const auto ordered = [this](uint64_t playerId) {
    return world.Player(playerId).Get<proto::StoredData>().boost().list().contains(kAssaultOrder);
  };
  EXPECT_TRUE(ordered(sample::kMira) && ordered(kOther));
  world.Edit(sample::kMira, [](world::Request& request) { world::LeaveGuild(request, sample::kMira); });
  EXPECT_TRUE(!ordered(sample::kMira) && ordered(kOther));
}

TEST_F(GvEJourney, ExpelledMemberIsPaidForEndedRound) {
  support::SetTimeOfDay(world, {12, 0, 0});
  LogIn();
  Await(net::GvEApi::TopAsync());
  support::SetTimeOfDay(world, {23, 0, 0});
  const auto presents = [this] { return world.Player().Get<proto::PresentBoxList>().list_size(); };
  const int before = presents();
  world.Edit(sample::kTamsin, [](world::Request& request) { world::LeaveGuild(request, sample::kMira); });
  EXPECT_GT(presents(), before);
}

TEST_F(GvEJourney, ReturningMemberIsPaidFromCurrentRoundOn) {
  support::SetTimeOfDay(world, {12, 0, 0});
  LogIn();
  Await(net::GvEApi::TopAsync());
  const auto presentsAfter = [this](const std::function<void(world::Request&)>& edit) {
    world.Edit(sample::kMira, edit);
    return world.Player().Get<proto::PresentBoxList>().list_size();
  };
  const auto pay = [](world::Request& request) { world::PayContestRounds(request, sample::kMira); };
  presentsAfter([](world::Request& request) { world::LeaveGuild(request, sample::kMira); });
  support::SetTimeOfDay(world, {12, 0, 0}, 2);
  const int before = presentsAfter(
      [](world::Request& request) { world::EnterGuild(request, 1, sample::kMira, proto::GuildMemberRole::Member); });
  EXPECT_EQ(presentsAfter(pay), before);
  support::SetTimeOfDay(world, {23, 0, 0}, 2);
  EXPECT_GT(presentsAfter(pay), before);
}

TEST_F(GvEJourney, RivalBoostsAreThoseStartedByItsMembers) {
  support::SetTimeOfDay(world, {12, 0, 0});
  LogIn();
  const auto call = net::GvEApi::TopAsync();
  uint32_t boosts = 9;
  others << call.Subscribe([&boosts](const auto& top) { boosts = top->rival_guild().boost_cnt(); });
  WaitUntil([&boosts] { return boosts != 9; });
  EXPECT_EQ(boosts, 0u);
}

}  // namespace
}  // namespace guild
