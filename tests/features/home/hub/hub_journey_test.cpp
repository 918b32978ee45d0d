#include "app/clock/app_date_time.h"
#include "engine/log.h"
#include "engine/simulation/pointer.h"
#include "features/common/header/rules/badge_polling.h"
#include "net/api/player_api.h"
#include "proto/account.pb.h"
#include "proto/social.pb.h"
#include "scene/back_key_event.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/chat/chat_host.h"
#include "world/server/news.h"

namespace home {
namespace {

using testing::AllOf;
using testing::AnyOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct HubJourney : support::JourneyTest {
  void StartedDaysAgo(int days) {
    Stored().mutable_player()->set_opened_at(app::AppDateTime::GetUtcHexTextByBackSeconds(days * 24 * 3600));
  }
  // The local world itself is in no store, so nobody is asked for a review.
  void AddStore() {
    world.Server().Tamper([](const loopback::HttpCall& call, loopback::HttpAnswer& answer) {
      if (call.path == "/etc") answer.body += Record<proto::Etc>("StoreReviewUrl: 'https://store'").SerializeAsString();
    });
  }
  void Arrive() {
    Open("field_normal");
    player.CloseArrivalDialogs();
  }
};

TEST_F(HubJourney, ArrivalShowsEachPopupOnce) {
  AddStore();
  StartedDaysAgo(3);
  Open("field_normal");
  EXPECT_THAT(Texts(), Contains("The gates are open"));
  Press("closeButton");
  EXPECT_THAT(Texts(), Contains("You received: Red orbs × 50"));
  EXPECT_THAT(Texts(), Contains("3,050")) << "the header follows the stored data";
  Press("closeButton");
  Press("hideTodayButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Do you like the game?")));
  Press("negativeButton");

  Press("openButton");
  Press("menuSettings/button");
  Press("buttonHome");
  EXPECT_EQ(Scene(), "field_normal");
  Press("buttonRoriz/button");  // no dialog covers it
  EXPECT_EQ(Requests("/loginbonus/receive"), 1);
}

TEST_F(HubJourney, SurveyFromNewsInterruptsArrival) {
  Open("field_normal");
  engine::simulation::Press(*engine::simulation::FindAllVisible("link").at(1));  // the first link belongs to the news
  Settle();
  EXPECT_THAT(Texts(), Contains("How do you like Vellomarin?"));
  player.Wait(3);
  EXPECT_THAT(Texts(), Not(Contains("You received: Red orbs × 50")));
  Press("closeButton");
  EXPECT_THAT(Texts(), Contains("You received: Red orbs × 50"));
}

TEST_F(HubJourney, BackgroundRewardsAreShown) {
  AddStore();
  StartedDaysAgo(3);
  world.Player().Merge("proto.BattleBackgroundReward { dodo: 12345 win: 2 total: 3 }");
  ChangePlayer("player { character_slots: 1 } background_battle { status: 'close' win: 2 total: 3 loop_cnt: 370 }");
  Open("field_normal");
  for (const char* button : {"closeButton", "closeButton", "hideTodayButton"}) Press(button);
  EXPECT_THAT(Texts(), Contains("12,345"));
  EXPECT_TRUE(Shows("The battles ended early, as there is no room for more companions."));
  Press("okButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Do you like the game?")));
}

TEST_F(HubJourney, ResultsAreShownAfterRestartDuringNews) {
  world.Player().Merge("proto.BattleBackgroundReward { dodo: 12345 win: 2 total: 3 }");
  Open("field_normal");
  EXPECT_THAT(Texts(), Contains("The gates are open"));
  scene::SoftReset::Exec();
  WaitUntil([] { return Scene() == "title"; });
  player.GoOnUntil([] { return Scene() == "field_normal"; });
  for (const char* button : {"closeButton", "closeButton"}) Press(button);
  EXPECT_THAT(Texts(), Contains("12,345"));
}

TEST_F(HubJourney, MarqueeShowsNewsOfOtherPlayers) {
  Arrive();
  world::News news(world);
  news.Step(1'000'000);
  WaitUntil([] {
    const auto line = AnyOf(HasSubstr(" enhanced "), HasSubstr(" reached limit break "), HasSubstr(" awakened "),
                            HasSubstr(" won "), HasSubstr(" found a rune"));
    return testing::Value(Texts(), Contains(line));
  });
}

TEST_F(HubJourney, GuildAndChatHaveBadges) {
  const auto badge = [](auto type) { return common::BadgePolling::Instance().GetBadgeState(type); };
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Arrive();
  EXPECT_EQ(badge(common::ContentType::Guild), 1) << "nobody has donated today";
  EXPECT_EQ(badge(common::ContentType::Chat), 0);
  world.Chat().Say(sample::kThessaly, "dm_7_59001", "Are you there?");
  WaitUntil([&] { return badge(common::ContentType::Chat) == 1; });
}

TEST_F(HubJourney, RefusedLoginBonusKeepsHubUsable) {
  StartedDaysAgo(3);
  Open("field_normal");
  RefuseNext("/loginbonus/receive");
  Press("closeButton");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Not(Contains("Not again today")));
  EXPECT_EQ(Stored().currency().red_orb(), 3000u);
  const auto shownBanners = [this] { return Requests("/actionlog/common/send"); };
  WaitUntil([&, before = shownBanners()] { return shownBanners() > before; });

  Press("openButton");
  Press("menuLoginBonus/button");
  EXPECT_THAT(Texts(), Contains("Days to go: 12")) << "the preview is at the day that was received last";
  EXPECT_EQ(Requests("/loginbonus/receive"), 1);
}

// The first week's calendar includes the daily bonus, but in older saves each was received by itself.
TEST_F(HubJourney, DailyBonusLeftOutInFirstWeekIsGiven) {
  auto& calendars = *Stored().mutable_login_bonus()->mutable_list();
  calendars.at(1).set_sequence(2);
  calendars.at(2).set_sequence(3);
  calendars.at(2).set_last_reward_receive_at(app::AppDateTime::GetUtcHexTextByBackSeconds(0));
  Arrive();
  EXPECT_EQ(Stored().login_bonus().list().at(1).sequence(), 3u);
  EXPECT_EQ(Stored().login_bonus().list().at(2).sequence(), 3u);
}

// Every error leads back to the hub, so it must always open.
TEST_F(HubJourney, OpensWithUnknownMissions) {
  Stored().clear_important_mission_group();
  ChangePlayer("important_mission_group { list { key: 999 value { group_id: 999 } } }");
  Arrive();
  Press("buttonRoriz/button");
}

struct DamagedArrival : HubJourney {
  void DamageOnce(const char* path, std::function<void(std::string&)> damage) {
    world.Server().Tamper([=](const loopback::HttpCall& call, loopback::HttpAnswer& answer) {
      if (call.path == path && call.number == 1) damage(answer.body);
    });
  }
};

TEST_F(DamagedArrival, BonusWithUnreadableReplyIsKeptAfterRestart) {
  const engine::LogCapture log;
  StartedDaysAgo(3);
  DamageOnce("/loginbonus/receive", [](std::string& body) { body = "\xff\xff\xff"; });
  Open("field_normal");
  Press("closeButton");
  Press("positiveButton");  // returns to the title
  player.GoOn();
  Press("buttonRoriz/button");
  EXPECT_EQ(Requests("/loginbonus/receive"), 1);
}

TEST_F(DamagedArrival, RepeatedReplyContentIsAccepted) {
  StartedDaysAgo(3);
  DamageOnce("/field/top", [](std::string& body) { body += body; });
  Arrive();
  EXPECT_EQ(Requests("/loginbonus/receive"), 1);
  Press("hubQuest/button");
  EXPECT_EQ(Scene(), "dungeon_top");
}

TEST_F(HubJourney, DirectMessageIsMarkedReadOnce) {
  world.Player().Get<proto::DirectMessageListResponse>().mutable_messages(0)->set_url("https://localhost/mill");
  Arrive();
  Press("buttonDirectMessage/button");
  RefuseNext("/direct_message/read");
  Press("Cell0/tapBtn");
  EXPECT_THAT(Texts(), Contains(HasSubstr("the miller sends her regards")));
  Press("DirectMessageDialogView(Clone)/closeButton");  // returns to the list
  Press("Cell0/tapBtn");
  Press("urlButton");
  EXPECT_EQ(services.system->opened.back(), "https://localhost/mill");
  for (int i = 0; i < 2; ++i) Press("DirectMessageDialogView(Clone)/closeButton");

  Press("buttonDirectMessage/button");
  Press("Cell0/tapBtn");
  EXPECT_EQ(Requests("/direct_message/read"), 2) << "a message that was read is only shown";
}

TEST_F(HubJourney, OfferWallLinkEndsArrival) {
  AddStore();
  StartedDaysAgo(3);
  Open("field_normal");
  Press("closeButton");
  Press("closeButton");
  player.Touch("detailButton");
  WaitUntil([] { return Scene() == "dungeon_top"; });
  Settle();
  EXPECT_THAT(Texts(), Not(Contains(HasSubstr("Do you like the game?"))));
}

TEST_F(HubJourney, UnlockedFeatureIsAnnounced) {
  ChangePlayer("functional_tutorial { list { key: 21 value { function_id: 21 step: 0 } } }");
  LogIn();
  // Only a newer client can show these.
  support::AddMasterRows(
      "functional_tutorial { id: 1999 type: 3 value1: 202 priority: 1 } contents { id: 77 type: 77 }"
      "functional_tutorial { id: 1998 type: 1 value1: 77 priority: 1 }");
  scene::Transition::Jump("field_normal");
  Settle();
  player.CloseArrivalDialogs();
  EXPECT_THAT(Texts(), Contains(HasSubstr("Something new has opened")));
  Press("positiveButton");
  EXPECT_EQ(Scene(), "character_portal");
  EXPECT_GE(Stored().functional_tutorial().list().at(21).step(), 1u);
}

TEST_F(HubJourney, UnlockedDungeonsAreAnnounced) {
  LogIn();
  const std::pair<uint32_t, const char*> dungeons[] = {{52, "arena_top"}, {53, "dungeon_weekmonster"}};
  for (const auto& [tutorial, scene] : dungeons) {
    (*Stored().mutable_functional_tutorial()->mutable_list())[tutorial].set_step(0);
    Await(net::PlayerApi::LoadAsync());
    scene::Transition::Jump("field_normal");
    Settle();
    player.CloseArrivalDialogs();
    ASSERT_THAT(Texts(), Contains(HasSubstr("Something new has opened"))) << scene;
    player.Touch("positiveButton");
    player.GoOnUntil([scene = std::string(scene)] { return Scene() == scene; });
    Settle();
  }
}

TEST_F(HubJourney, ContestShowsThatEntryIsOpen) {
  const support::ExpectedError oldSession("Token has expired");
  support::SetTimeOfDay(world, {12, 0, 0}, -3);  // the first day of the contest
  Arrive();
  EXPECT_THAT(Texts(), AllOf(Contains("Entry is open"), Not(Contains("Under way"))));
}

TEST_F(HubJourney, ContestLeadsToGuildsThatOneCanJoin) {
  Arrive();
  Press("contestButton/button");
  EXPECT_TRUE(Shows("Join one to take part"));
  Press("positiveButton");
  EXPECT_EQ(Scene(), "guild_formationapply");
}

TEST_F(HubJourney, ContestIsHiddenUntilGuildsOpen) {
  Arrive();
  EXPECT_THAT(Texts(), Contains("Under way"));
  Stored().mutable_contents()->mutable_list()->clear();
  Await(net::PlayerApi::LoadAsync());
  player.Wait(1);
  EXPECT_THAT(Texts(), Not(Contains("Under way")));
}

TEST_F(HubJourney, ArrivalWaitsForTutorial) {
  Open("tutorial_field06");
  const auto showsNews = [] { return std::ranges::count(Texts(), "The gates are open") > 0; };
  player.Wait(3);
  EXPECT_FALSE(showsNews());
  for (int taps = 0; taps < 20 && !showsNews(); ++taps) {
    engine::simulation::PressAt({960, 400});
    Settle();
  }
  EXPECT_TRUE(showsNews());
}

TEST_F(HubJourney, ButtonsOpenTheirScreens) {
  Arrive();
  const std::pair<const char*, const char*> ways[] = {{"hubGacha/button", "gacha_top"},
                                                      {"hubFormation/button", "character_deck"},
                                                      {"hubCorpsManagement/button", "character_portal"},
                                                      {"buttonTitle", "character_title"}};
  for (const auto& [button, screen] : ways) {
    Press(button);
    EXPECT_EQ(Scene(), screen);
    Press("buttonHome");
    player.CloseArrivalDialogs();
  }
}

TEST_F(HubJourney, LockedGodsButtonShowsCondition) {
  Stored().mutable_contents()->mutable_list()->clear();
  Arrive();
  Press("godsButton/button");
  EXPECT_TRUE(Shows("(Story"));
}

TEST_F(HubJourney, BackKeyLeavesRoomFirst) {
  Arrive();
  Press("buttonRoriz/button");
  EXPECT_THAT(Texts(), Not(Contains("250,000"))) << "the room has currencies of its own";
  scene::BackKeyEvent::Press();
  Settle();
  EXPECT_THAT(Texts(), Contains("250,000"));
  scene::BackKeyEvent::Press();
  Settle();
  EXPECT_THAT(Texts(), Contains(HasSubstr("leave the game")));
}

TEST_F(HubJourney, RemembersMenuMode) {
  Arrive();
  Press("openButton");
  Press("menuHideout/button");
  Press("openButton");
  Press("menuSettings/button");
  Press("back");
  Press("buttonBackHome");
  Press("hubQuest/button");
  EXPECT_EQ(Scene(), "dungeon_top");
}

}  // namespace
}  // namespace home
