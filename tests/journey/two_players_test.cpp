// Two players with a client each, in one world.

#include "app/clock/app_date_time.h"
#include "engine/text/format.h"
#include "engine/ui/input.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "features/goals/missions/mission_scenes.h"
#include "features/goals/missions/requests/mission.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "features/home/housing/good_list_dialog.h"
#include "features/social/chat/chat_window.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "master/queries/shops.h"
#include "net/api/chat_api.h"
#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "net/api/gvg_api.h"
#include "net/api/inventory_api.h"
#include "net/api/mission_api.h"
#include "net/api/shop_api.h"
#include "pmisc/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/player.pb.h"
#include "proto/reward.pb.h"
#include "proto/social.pb.h"
#include "realtime/service/party_service.h"
#include "streaming/notify.pb.h"
#include "support/battle_entry.h"
#include "support/other_client.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/mission_checks.h"
#include "world/party/party_services.h"
#include "world/referee/battles.h"
#include "world/referee/fight.h"
#include "world/war/war_host.h"

namespace {

using testing::Contains;

struct TwoPlayers : support::JourneyTest {
  static constexpr uint64_t kMira2 = 8;

  static void OpenPageOfOwls(support::OtherClient& other) {
    other.Open("guild_search");
    for (const char* button : {"Search/buttonTab", "freeOnly", "searchField"}) other.Press(button);
    other.Type("Owls");
    for (const char* button : {"buttonSearch", "Cell0/button"}) other.Press(button);
  }
  // Both go to the lobby of a party that Mira leads.
  void MeetInALobby(support::OtherClient& mira2) {
    mira2.Open("dungeon_top");
    for (const char* button : {"partyButton", "createPrivateButton"}) Press(button);
    WaitForText("Mira's");
    Await(social::party::CurrentParty::Get().InviteAsync({kMira2}));
    mira2.WaitForText("Mira invites you to a party.");
    mira2.Press("positiveButton");
    WaitForText("Mira2 has joined the party.");
    player.keepsRealTime = [] { return true; };  // as the other client

    Await(dungeons::DungeonParty::SetStageIdAsync(sample::kFirstBattle));
    scene::Transition::Jump("field_lobby");
    WaitForScene("field_lobby");
    mira2.Open("field_lobby");
  }
  void BeginBattle(support::OtherClient& mira2) {
    mira2.Press("startButton");  // she is ready
    WaitForText("Mira2 is ready.");
    Press("startButton");
    mira2.WaitForScene("battle");
    support::WaitForWave(*this, 1);
  }
  // Makes a player's screen ask for the guild again, as it does every 30 seconds.
  void AskAgain(uint64_t playerId) {
    LumoNotify::NotifyEvent event;
    event.set_generic("{}");
    world.Parties().Notify(playerId, event);
  }
};

TEST_F(TwoPlayers, BecomeFriendsVisitAndChat) {
  Open("friend");
  support::OtherClient mira2(*this);
  mira2.Open("friend");

  Press("Search/buttonTab");
  Press("searchField");
  engine::Input::Current().Type("mira2");
  Press("buttonSearch");
  EXPECT_THAT(Texts(), Contains("Online"));
  Press("buttonRequest");

  mira2.Press("Requests to you/buttonTab");
  mira2.WaitForText("Mira");
  mira2.Press("buttonApprovalAll");
  mira2.Press("positiveButton");
  EXPECT_TRUE(std::ranges::any_of(world.Player(sample::kMira).Get<proto::PlayerOtherList>().others(),
                                  [](const auto& other) { return other.player_id() == kMira2 && other.is_friend(); }));

  home::VisitRoom(kMira2);
  WaitUntil([] { return Scene() == "roriz_other"; });
  WaitForText("Mira2");
  for (const char* button : {"buttonGood", "positiveButton"}) Press(button);
  EXPECT_EQ(world.Player(kMira2).Get<proto::StoredData>().roriz().total_good_count(), 28u);

  Press("buttonProfile");
  Press("chatButton");
  WaitForText("Mira2");
  Press("messageInput");
  engine::Input::Current().Type("Nice room!");
  Press("sendButton");
  mira2.Press("Friends/buttonTab");
  for (const char* button : {"icon/button", "chatButton"}) mira2.Press(button);
  mira2.WaitForText("Nice room!");
}

TEST_F(TwoPlayers, CompleteAGuildMissionTogether) {
  constexpr std::array kGive = {"positiveButton",  // the daily bonus
                                "buttonDonation", "buttonDonate", "positiveButton", "closeButton"};
  support::GoToWeekday(world, engine::DayOfWeek::Sunday);  // the others have done almost all of their part
  ChangePlayer("guild_info { guild_id: 1 }");              // both, as new accounts get it
  Open("guild_joined_top");
  for (const char* button : kGive) Press(button);
  support::OtherClient mira2(*this);
  mira2.Open("guild_joined_top");
  for (const char* button : kGive) mira2.Press(button);

  mira2.Open("guild_achievements");
  scene::Transition::Jump("guild_achievements");
  WaitForText("22 / 20");  // five from each player, and the rest from bots
  mira2.WaitForText("22 / 20");
}

TEST_F(TwoPlayers, GetGiftsFromGuildMembers) {
  constexpr uint32_t kFlask = 520111, kRound = 520131, kForgeToken = 22002, kForgeBoost = 3000002;
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");  // both, as new accounts get it
  LogIn();
  support::OtherClient mira2(*this);
  mira2.Open("present_box");
  Await(net::ShopApi::BuyAsync(kFlask, 2, kMira2, false));
  mira2.WaitForText("Mira has sent you a gift.");
  Await(net::ShopApi::BuyAsync(kRound, 1, 0, false));
  Await(net::ItemApi::UseAsync(kForgeToken, 1));

  auto& other = world.Player(kMira2);
  EXPECT_TRUE(other.Get<proto::StoredData>().boost().list().contains(kForgeBoost));
  std::vector<std::pair<uint32_t, uint32_t>> gifts;
  for (const auto& present : other.Get<proto::PresentBoxList>().list())
    if (present.box_info().sender_nick_name() == "Mira")
      gifts.emplace_back(present.box_info().target_id(), present.box_info().quantity());
  EXPECT_THAT(gifts, testing::ElementsAre(std::pair(13003u, 2u), std::pair(0u, 200u)));
  mira2.Open("present_box");
  mira2.Press("Gifts/buttonTab");
  mira2.WaitForText("A gift from Mira");
}

TEST_F(TwoPlayers, GetNoticesAboutTheirMembership) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  support::OtherClient mira2(*this);
  mira2.Open("guild_search");
  world.Edit(kMira2, [guildId = Stored().guild_info().guild_id()](world::Request& request) {
    world::AddRequest(request, world::kApplication, guildId, kMira2, "");
  });
  WaitForText("Mira2 wants to join your guild.");
  Press("positiveButton");
  mira2.WaitForText("You are now a member of Owls.");
  mira2.WaitForScene("guild_top");
  Await(net::GuildMemberApi::RoleSetAsync(kMira2, net::GuildMemberType::SubLeader));
  mira2.WaitForText("You now help to lead your guild.");
  Await(net::DungeonGuildApi::Open(912));
  mira2.WaitForText("is open for your guild.");
  mira2.Press("negativeButton");
  Await(net::GuildMemberApi::ExcludeAsync(kMira2));
  mira2.WaitForText("You are no longer a member of your guild.");
  mira2.WaitForText("You don't belong to a guild.");
  mira2.Press("positiveButton");
  mira2.WaitForScene("field_normal");
}

TEST_F(TwoPlayers, GetNoticesAboutTheirGuild) {
  constexpr uint32_t kFirstGoal = 101;
  support::GoToWeekday(world, engine::DayOfWeek::Sunday);           // the others have done almost all of their part
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");  // both, as new accounts get it
  LogIn();
  support::OtherClient mira2(*this);
  mira2.Open("present_box");
  Await(net::GuildWarehouseApi::WarehousePresentAsync(std::array{kMira2}, sample::kSmallPotion, 1));
  mira2.WaitForText("Your guild has sent you something from its warehouse.");
  Await(net::MissionApi::GuildWeeklyMissionComplete(std::array{kFirstGoal}));
  mira2.WaitForText("The guild has achieved ");

  world.Edit(sample::kMira, [](world::Request& request) { world::GuildOfPlayer(request).set_dodo(1'000'000); });
  Await(net::GuildApi::ChangeNameAsync("Night Watch"));
  mira2.WaitForText("Your guild is now called Night Watch.");
  world.Edit(sample::kMira, [](auto& request) { world::GrowGuild(request, world::GuildOfPlayer(request), 10'000); });
  WaitForText("Night Watch has reached a new level!");
  mira2.WaitForText("Night Watch has reached a new level!");  // after the notice before it
}

TEST_F(TwoPlayers, SeeGuildChangesOnOpenScreens) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  Await(net::GuildApi::UpdateSetting({.joinType = net::GuildJoinType::Approval}));
  scene::Transition::Jump("guild_members");
  Settle();
  Press("Requests/buttonTab");
  support::OtherClient mira2(*this);
  OpenPageOfOwls(mira2);
  const auto ask = [&] {
    for (const char* button : {"buttons.0", "inputText"}) mira2.Press(button);
    mira2.Type("Let me in!");
    for (const char* button : {"buttonOk", "positiveButton"}) mira2.Press(button);
    mira2.WaitForText("Withdraw request");
    WaitForText("Mira2 wants to join your guild.");
  };

  ask();
  Press("negativeButton");
  WaitForText("Nobody is waiting for an answer.");
  AskAgain(kMira2);
  mira2.WaitForText("Ask to join");
  ask();
  Press("positiveButton");
  mira2.WaitForScene("guild_top");

  for (const char* screen :
       {"guild_castle", "guild_history", "guild_shop", "dungeon_guild", "gve_top", "gvg_training"}) {
    mira2.Open(screen);
    AskAgain(sample::kMira);
    Press("Manage/buttonTab");
    for (const char* button : {"buttons.6", "positiveButton"}) Press(button);
    mira2.WaitForText("You don't belong to a guild.");
    mira2.Press("positiveButton");
    mira2.WaitForScene("field_normal");
    world.Edit(sample::kMira, [guildId = Stored().guild_info().guild_id()](world::Request& request) {
      world::EnterGuild(request, guildId, kMira2, proto::GuildMemberRole::Member);
    });
  }
}

TEST_F(TwoPlayers, HearThatTheirPracticeRoomIsChallenged) {
  constexpr uint64_t kCompany = 4;
  constexpr uint32_t kPractice = 2;
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  support::OtherClient mira2(*this);
  mira2.Open("guild_search");
  world.Edit(sample::kMira,
             [](auto& request) { world::EnterGuild(request, kCompany, kMira2, proto::GuildMemberRole::SubMaster); });
  mira2.WaitForScene("guild_top");
  world.Shared().Merge(engine::Format(
      "pmisc.GvgPracticeMatchingList {{ list {{ guild_id: 4 gvg_id: 2 is_room_owner: 1 entry_at: '{0:x}' }} }}",
      world.UnixNow()));
  Await(net::GvGTrainingApi::EntryMatchRequestAsync(kPractice, "", kCompany));
  mira2.WaitForText("A practice battle against Owls begins soon.");
}

TEST_F(TwoPlayers, DemotedDeputyCantOrderAnAssault) {
  support::SetTimeOfDay(world, {20, 10, 0});                        // while a round is fought
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");  // both, as new accounts get it
  LogIn();
  support::OtherClient mira2(*this);
  mira2.Open("settings");
  world.Edit(kMira2, [](auto& request) { world::SetGuildRole(request, kMira2, proto::GuildMemberRole::SubMaster); });
  mira2.Open("guild_shop");
  for (const char* button : {"Contest/buttonTab", "Cell1/button"}) mira2.Press(button);
  mira2.WaitForText("Orders left: 3 of 3");

  Await(net::GuildMemberApi::RoleSetAsync(kMira2, net::GuildMemberType::Member));
  const int asked = Requests("/gve/top");  // the last request of the shop's regular update
  AskAgain(kMira2);
  WaitUntil([&] { return Requests("/gve/top") > asked; });
  mira2.Press("purchaseButton");
  mira2.WaitForText("Only the leader and the deputies give orders");
}

TEST_F(TwoPlayers, GuildHistoryShowsWhatAnotherGives) {
  ChangePlayer("guild_info { guild_id: 1 }");  // both, as new accounts get it
  LogIn();
  support::OtherClient mira2(*this);
  mira2.Open("guild_history");
  Await(net::GuildApi::DonateAllAsync());
  AskAgain(kMira2);
  mira2.WaitForText("Mira gave");
}

// Tests of the badges in the menu of the home field.
struct TwoPlayersAtHome : TwoPlayers {
  static int Badge(common::ContentType::Enum menu) { return common::BadgePolling::Instance().GetBadgeState(menu); }
  void GoHome() {
    scene::Transition::Jump("field_normal");
    WaitForScene("field_normal");
    player.CloseArrivalDialogs();
  }
};

TEST_F(TwoPlayersAtHome, GuildBadgeStaysWhileSomebodyWantsToJoin) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  Await(net::GuildApi::UpdateSetting({.joinType = net::GuildJoinType::Approval}));
  // Removes all other reasons for a badge.
  Await(net::GuildApi::DonateAllAsync());
  Await(net::GuildFacilityApi::TrainingCompleteAsync());
  Await(net::MissionApi::GuildPersonalMissionAccept(1));  // one a day
  for (const auto* const shop : master::ShopMaster::FindAllByType(proto::ShopType::GuildShop))
    economy::ShopCheckDateTimes::Set(shop->id(), app::AppDateTime::Now());
  GoHome();
  player.Wait(2);
  ASSERT_EQ(Badge(common::ContentType::Guild), 0);

  support::OtherClient mira2(*this);
  OpenPageOfOwls(mira2);
  for (const char* button : {"buttons.0", "inputText"}) mira2.Press(button);
  mira2.Type("Let me in!");
  for (const char* button : {"buttonOk", "positiveButton"}) mira2.Press(button);
  mira2.WaitForText("Withdraw request");
  scene::Transition::Jump("settings");
  WaitForScene("settings");
  GoHome();
  EXPECT_EQ(Badge(common::ContentType::Guild), 1);
  goals::Mission missions;
  Await(missions.LoadGuildListsAsync(/*isQuiet=*/true));  // updates the badge, as after each battle
  EXPECT_EQ(Badge(common::ContentType::Guild), 1);
}

TEST_F(TwoPlayersAtHome, MissionBadgeForgetsTheGuildThatExpelsThePlayer) {
  constexpr uint32_t kPatrol = 1;
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");  // both, as new accounts get it
  auto& held = *world.Shared().Get<pmisc::GuildPersonalMissionList>().add_list();
  held.set_guild_id(1);
  held.set_mission_id(kPatrol);
  held.set_player_id(sample::kMira);
  world.Edit(sample::kMira, [&held](world::Request& request) { held.set_day(world::Today(request)); });
  goals::SetCounter(*this, proto::ConditionTypeID::StageClear, 2);
  LogIn();
  world.Edit(sample::kMira, [](world::Request& request) {
    for (const uint64_t id : world::OtherMemberIds(request, 1)) world::LeaveGuild(request, id);
  });
  support::OtherClient mira2(*this);
  mira2.Open("guild_members");
  world.Edit(sample::kMira,
             [](auto& request) { world::SetGuildRole(request, sample::kMira, proto::GuildMemberRole::Member); });
  GoHome();
  const int before = Badge(common::ContentType::Mission);

  mira2.Press("Manage/buttonTab");
  for (const char* button : {"buttons.6", "positiveButton"}) mira2.Press(button);
  WaitForText("You are no longer a member of your guild.");
  WaitUntil([&] { return Badge(common::ContentType::Mission) == before - 1; });
}

TEST_F(TwoPlayers, FightTwiceInAParty) {
  Open("dungeon_top");
  support::OtherClient mira2(*this);
  MeetInALobby(mira2);
  for (int battle = 0; battle < 2; ++battle) {
    BeginBattle(mira2);
    EXPECT_EQ(support::RunningBattle()->Parts().Allies().size(), 2u);
    world.Battles().ForceWin();
    player.GoOnUntil([] { return Scene() == "field_lobby"; });
    mira2.Open("field_lobby");
  }
}

TEST_F(TwoPlayers, SeeAVictoryThatTheyMissedWhileTheyWereCutOff) {
  Open("dungeon_top");
  support::OtherClient mira2(*this);
  MeetInALobby(mira2);
  BeginBattle(mira2);
  world.Battles().ForceWin();
  WaitUntil([this] {
    world.Battles().HangUp(sample::kMira);
    return Stored().battle_member().status() == "close";
  });
  WaitUntil([] { return Scene() == "battle_result"; });
  WaitForText("Victory");

  player.GoOnUntil([] { return Scene() == "field_lobby"; });
  mira2.Open("field_lobby");
  BeginBattle(mira2);
  EXPECT_EQ(support::RunningBattle()->Parts().Allies().size(), 2u) << "the next battle waits for nobody";
}

TEST_F(TwoPlayers, MeetInARaidAndPartAfterIt) {
  using social::party::CurrentParty;
  support::SetTimeOfDay(world, {12, 0, 0});
  world.Battles().isFrozen = true;
  Open("dungeon_gods");
  support::OtherClient mira2(*this);
  mira2.Open("dungeon_gods");
  player.keepsRealTime = [] { return true; };  // as the other client
  for (const char* button : {"Cell0/button", "activeButton"}) player.Touch(button);
  support::WaitForWave(*this, 1);
  for (const char* button : {"Cell0/button", "activeButton"}) mira2.Press(button);
  mira2.WaitForText("You have joined Mira's party for this raid.");
  WaitForText("Mira2 has joined the party.");

  world.Battles().ForceWin();
  player.GoOnUntil([] { return Scene() == "field_lobby"; });
  mira2.Open("field_lobby");
  const std::string partyId = CurrentParty::Get().CurrentRoom()->Id();
  for (const char* button : {"closeButton", "back"}) Press(button);  // the raid's result is above the lobby
  WaitForText("You have left the raid and its party.");
  mira2.WaitForText("Mira has left the party.");
  EXPECT_TRUE(world.Parties().Rooms()->IsMember(kMira2, partyId));
  mira2.Open("dungeon_story");
  WaitUntil([&] { return !world.Parties().Rooms()->IsMember(kMira2, partyId); });
}

TEST_F(TwoPlayers, FightSideBySideInAWar) {
  ChangePlayer("guild_info { guild_id: 1 }");  // both, as new accounts get it
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  world.Wars().botCount = 2;
  world.Battles().isFrozen = true;
  Open("gvg_bidding");
  support::OtherClient mira2(*this);
  mira2.Open("gvg_bidding");
  mira2.Press("buttonAction");
  Press("buttonAction");
  player.keepsRealTime = [] { return true; };  // as the other client
  const auto& own = gvg::WarSgl::Instance();
  WaitUntil([&own] { return own.myState == gvg::eWarState::War; });
  player.Touch("userInput");  // waits until no dialog covers the field

  const auto& players = own.GetWar()->players;
  const auto friendNo =
      (*std::ranges::find_if(players, [](const auto& each) { return each && each->playerId == kMira2; }))->playerNo;
  world.Wars().Meet(0, friendNo);  // the first bot is on the other side
  WaitUntil([&] { return players[friendNo]->battleId != gvg::kNoneBattleId; });
  gvg::WebuSocketManager::Instance().Send(gvg::to_server::BattleJoin{.battleId = players[friendNo]->battleId});
  support::WaitForWave(*this, 1);
  EXPECT_GE(support::RunningBattle()->Parts().Allies().size(), 2u);  // a bot may join, too
  EXPECT_FALSE(own.GetPlayer()->IsDead());
}

TEST_F(TwoPlayers, SeeThatAGuildWasDisbanded) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  support::OtherClient mira2(*this);
  OpenPageOfOwls(mira2);
  mira2.WaitForText("Join");
  Await(net::GuildApi::BreakupAsync());
  AskAgain(kMira2);
  mira2.WaitForText("This guild no longer exists.");
  mira2.Press("positiveButton");
  mira2.WaitForScene("field_normal");
}

TEST_F(TwoPlayers, GetNoticesAboutTheirChatGroup) {
  LogIn();
  support::OtherClient mira2(*this);
  mira2.Open("friend");
  for (const char* button : {"Friends/buttonTab", "icon/button", "chatButton"}) mira2.Press(button);
  const std::pair<std::string, const char*> ends[] = {{"Moles", "kickButton"}, {"Voles", "actionButtons.0"}};
  for (const auto& [name, ending] : ends) {
    Await(net::ChatApi::CreateGroupAsync(name));
    const uint32_t id = world.Shared().Get<zuzoderaz::ChatGroupList>().list().rbegin()->id();
    Await(net::ChatApi::InviteGroupAsync(id, std::span(&kMira2, 1)));
    world.Shared().Get<zuzoderaz::ChatGroupMemberList>().mutable_list()->rbegin()->set_is_invite(0);
    mira2.Press("Groups/buttonTab");
    for (const auto& button : {std::string("channelButton"), name + "/buttonTab", std::string("actionButtons.6")})
      mira2.Press(button);

    social::ChatWindow::Open();
    for (const auto& button : {std::string("Groups/buttonTab"), std::string("channelButton"), name + "/buttonTab",
                               std::string(ending), std::string("positiveButton"), std::string("positiveButton")})
      Press(button);
    mira2.WaitForText("You are no longer in the group \"" + name + "\".");
    mira2.Press("positiveButton");
    social::ChatWindow::Close();
    Settle();
  }
}

TEST_F(TwoPlayers, LoseInvitationsToDisbandedChatGroups) {
  LogIn();
  support::OtherClient mira2(*this);
  mira2.Open("friend");
  for (const char* name : {"Moles", "Voles"}) Await(net::ChatApi::CreateGroupAsync(name));
  const auto& groups = world.Shared().Get<zuzoderaz::ChatGroupList>().list();
  const uint32_t moles = groups[groups.size() - 2].id(), voles = groups.rbegin()->id();
  for (const uint32_t id : {moles, voles}) Await(net::ChatApi::InviteGroupAsync(id, std::span(&kMira2, 1)));
  for (const char* button : {"Friends/buttonTab", "icon/button", "chatButton", "Groups/buttonTab", "channelButton"})
    mira2.Press(button);
  mira2.WaitForText("Moles");
  Await(net::ChatApi::DisBandGroupAsync(moles));
  for (const char* button : {"actionButtons.3", "positiveButton", "positiveButton"}) mira2.Press(button);  // joins
  WaitUntil([&] { return !testing::Value(mira2.Texts(), Contains(testing::HasSubstr("Moles"))); });
  EXPECT_THAT(mira2.Texts(), Contains(testing::HasSubstr("Voles")));
}

TEST_F(TwoPlayers, FightOnBothSidesOfAWar) {
  world.Wars().botCount = 0;
  world.Wars().battleSeconds = 1'000'000;  // it waits for the players
  support::GoToWeekday(world, engine::DayOfWeek::Friday);
  ChangePlayer("guild_info { guild_id: 1 }");  // as new accounts get it
  LogIn();
  ChangePlayer("guild_info { guild_id: 4 }");  // both have bid for the ford
  support::OtherClient mira2(*this);
  mira2.Open("gvg_bidding");
  scene::Transition::Jump("gvg_bidding");
  Settle();
  player.keepsRealTime = [] { return true; };
  Press("buttonAction");
  mira2.Press("buttonAction");

  const auto& own = gvg::WarSgl::Instance();
  const auto enemy = [&own] {
    const auto& players = own.GetWar()->players;
    const auto found = std::ranges::find_if(players, [](auto& each) { return each && each->playerId == kMira2; });
    return found == players.end() ? gvg::ConstPlayerPtr() : gvg::ConstPlayerPtr(*found);
  };
  WaitUntil([&] { return own.myState == gvg::eWarState::War && enemy(); });
  EXPECT_NE(enemy()->team, own.GetPlayer()->team);

  mira2.WaitForText("Dash");             // on the field
  world.Battles().ignoresEvents = true;  // so the duel doesn't begin
  auto& server = gvg::WebuSocketManager::Instance();
  world.Wars().Meet(own.playerNo, enemy()->playerNo);
  WaitUntil([&own] { return own.GetPlayer()->battleId != gvg::kNoneBattleId; });
  server.Send(gvg::to_server::BattleFailed{});
  mira2.WaitForText("The battle was called off.");
  server.Send(gvg::to_server::HealthCheck{enemy()->playerNo});
  WaitForText("You missed a duel, so you can't attack for half a minute.");

  world.Battles().ignoresEvents = false;
  world.Battles().ForceWin();
  world.Wars().Meet(own.playerNo, enemy()->playerNo);
  mira2.WaitForText("You were defeated");
  WaitUntil([&] { return Scene() == "gvg_field" && own.myState == gvg::eWarState::War; });
  EXPECT_TRUE(world.Battles().LastFight()) << "the war has decided the duel by itself";
  EXPECT_FALSE(own.GetPlayer()->IsDead());

  world.Wars().End(gvg::eWarEndReason::BreakFortress, own.GetPlayer()->team);
  mira2.WaitForText("Your fortress has fallen.");
  WaitForText("You brought down the enemy's fortress.");
}

}  // namespace
