#include "app/context/guild_context.h"
#include "engine/text/format.h"
#include "engine/ui/input.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "net/api/guild_api.h"
#include "net/api/inventory_api.h"
#include "net/api/player_api.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "support/expected_error.h"
#include "support/heard_sounds.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/notice.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/handlers/guild/guilds.h"

namespace guild {
namespace {

using testing::Contains;
using testing::ElementsAre;

struct GuildJourney : support::JourneyTest {
  static constexpr uint64_t kPlayer = sample::kMira, kDeputy = sample::kTamsin;
  uint64_t GuildId() { return Stored().guild_info().guild_id(); }
  // The player has joined the sample guild today, so they aren't a deputy yet.
  void JoinGuild() {
    ChangePlayer("guild_info { guild_id: 1 }");
    world.Player().Get<pmisc::GuildMember>().set_last_joined_at(engine::ToString(world.UnixNow(), "X"));
  }
};

TEST_F(GuildJourney, PlayerJoinsOpenGuild) {
  Open("guild_management_office");
  Press("buttonSearch");
  EXPECT_THAT(Texts(), Contains("Marisol invites you")) << "invitations come first";
  Press("Suggestions/buttonTab");
  Press("Cell0/button");
  EXPECT_EQ(Scene(), "guild_top");
  EXPECT_THAT(Texts(), Contains("Lantern Watch"));

  Press("buttons.0");
  EXPECT_TRUE(Shows("Join Lantern Watch?"));
  Press("negativeButton");
  EXPECT_EQ(Requests("/guild/join/request"), 0);

  RefuseNext("/guild/join/request", net::ApiErrorCode::GuildMemberLimitError);
  Press("buttons.0");
  Press("positiveButton");
  EXPECT_EQ(GuildId(), 0u);
  Press("positiveButton");
  Press("buttons.0");
  Press("positiveButton");
  EXPECT_EQ(GuildId(), 1u);
  EXPECT_THAT(Texts(), Contains("Hold the ford together, and stock the armoury."));
}

TEST_F(GuildJourney, NewMemberIsLedInOnceDespiteCutConnection) {
  LogIn();
  GuildUtils::JumpGuild(1);
  Settle();
  const support::ExpectedError cut("/player/sync");
  world.ChangeAnswers("/player/sync", [](const auto& call) -> std::optional<loopback::HttpAnswer> {
    if (call.number > 1) return std::nullopt;
    return loopback::HttpAnswer{.body = "0123", .breaksOffAfter = 2};
  });
  int arrivals = 0;
  others << scene::LifeCycle::ObserveStarted().Subscribe([&](auto) { ++arrivals; });
  Press("buttons.0");
  Press("positiveButton");
  WaitUntil([] { return GuildUtils::OwnGuildId() == 1; });  // from the page's own update, behind the error message
  Press("positiveButton");
  player.Wait(5);
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(scene::Router::Instance().Histories().back()->name, "guild_joined_top");
}

TEST_F(GuildJourney, PlayerAsksToJoinClosedGuild) {
  Open("guild_search");
  Press("Search/buttonTab");
  Press("freeOnly");
  Press("Cell0/button");
  EXPECT_THAT(Texts(), Contains("Crown of Embers"));
  Press("buttons.0");
  Press("buttonOk");
  EXPECT_THAT(Texts(), Contains("Please write something first."));
  Press("positiveButton");
  Press("inputText");
  engine::Input::Current().Type("Floor fifty-two!");
  Press("buttonOk");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("Withdraw request"));
  Press("back");
  Press("Your request/buttonTab");
  EXPECT_THAT(Texts(), Contains("Crown of Embers"));
}

TEST_F(GuildJourney, PlayerFoundsGuild) {
  Open("guild_formed_before");
  Press("buttonFormed");
  EXPECT_THAT(Texts(), Contains("Your guild needs a name."));
  Press("positiveButton");
  Press("inputFieldGuildName");
  engine::Input::Current().Type("Night Owls");
  const uint64_t dodo = Stored().player().dodo();
  Press("buttonFormed");
  Press("positiveButton");
  EXPECT_EQ(Stored().guild_info().guild_name(), "Night Owls");
  EXPECT_EQ(Stored().guild_info().guild_member_role(), 1u);
  EXPECT_EQ(Stored().player().dodo(), dodo - 100);
  EXPECT_EQ(Scene(), "guild_top");
}

// The bundle with the emblems lacks the picture of the first symbol.
TEST_F(GuildJourney, SymbolWithoutPictureIsNotOffered) {
  LogIn();
  support::AddMasterRows("guild_symbol { id: 99 resource: 790000099 }");
  const support::ExpectedError missing{"", support::ExpectedError::May};
  scene::Transition::Jump("guild_formed_before");
  Settle();
  Press("inputFieldGuildName");
  engine::Input::Current().Type("Night Owls");
  for (const char* button : {"buttonFormed", "positiveButton"}) Press(button);
  EXPECT_EQ(Stored().guild_info().guild_symbol(), 1u);
}

TEST_F(GuildJourney, MenuBadgeFollowsGuildAndGoesWithExpulsion) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("field_normal");
  auto& badges = common::BadgePolling::Instance();
  EXPECT_EQ(badges.GetBadgeState(common::ContentType::Guild), 1) << "its shop has something new";
  badges.SetState(common::ContentType::Guild, 0);
  Await(net::GuildApi::DetailAsync());
  EXPECT_EQ(badges.GetBadgeState(common::ContentType::Guild), 1);

  world.Edit(kDeputy, [](world::Request& request) { world::LeaveGuild(request, kPlayer); });
  WaitForText("You are no longer a member of your guild.");
  WaitUntil([&] { return badges.GetBadgeState(common::ContentType::Guild) == 0; });
}

TEST_F(GuildJourney, MenuBadgeShowsForNewGuild) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  auto& badges = common::BadgePolling::Instance();
  badges.SetState(common::ContentType::Guild, 0);  // there were invitations
  world.Edit(kDeputy,
             [](world::Request& request) { world::EnterGuild(request, 1, kPlayer, proto::GuildMemberRole::Member); });
  WaitUntil([&] { return badges.GetBadgeState(common::ContentType::Guild) == 1; });
}

TEST_F(GuildJourney, SymbolThatAnotherLeaderHasJustChangedTellsWhenItCanChange) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_formed_after");
  const auto isHeld = std::make_shared<std::atomic<bool>>(true);  // this screen doesn't know of the change yet
  world.ChangeAnswers("/guild/detail", [isHeld](const auto&) -> std::optional<loopback::HttpAnswer> {
    isHeld->wait(true);
    return std::nullopt;
  });
  Await(net::GuildApi::UpdateSymbolAsync(2, 1, 1));
  Press("Cell0/icon/button");
  player.Touch("buttonChange");
  WaitUntil([this] { return Requests("/guild/update/symbol") == 2; });
  *isHeld = false;
  isHeld->notify_all();
  WaitForText("The symbol can be changed again after");
}

TEST_F(GuildJourney, SymbolChangesOnceADay) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_formed_after");
  const auto change = [this](const char* cell) {
    Press(cell);
    Press("buttonChange");
  };
  change("Cell0/icon/button");
  EXPECT_THAT(Texts(), Contains("Your guild has a new symbol."));
  Press("positiveButton");
  change("Cell1/icon/button");
  EXPECT_TRUE(Shows("The symbol can be changed again after"));
  Press("positiveButton");
  const auto refused = net::GuildApi::UpdateSymbolAsync(1, 1, 1);
  uint64_t code = 0;
  others << refused.Subscribe([&code](const auto& reply) { code = reply->error().code(); });
  WaitUntil([&code] { return code != 0; });
  EXPECT_EQ(code, net::ApiErrorCode::GuildSymbolIntervalError);

  world.SetUnixNow(world.UnixNow() + 25 * 60 * 60);
  Await(net::GuildApi::UpdateSymbolAsync(2, 1, 1));
  EXPECT_EQ(world.Shared().Get<proto::GuildSummaryList>().guilds(0).symbol(), 2u);
}

TEST_F(GuildJourney, InvitationNamesSender) {
  constexpr uint64_t kOther = sample::kFenwick;
  LogIn();
  world.Edit(kOther, [](world::Request& request) { world::AddRequest(request, world::kInvitation, 1, kPlayer, ""); });
  std::shared_ptr<const proto::PlayerGuildInviteRequestList> invitations;
  others << net::GuildInviteApi::PlayerRequestListAsync().Subscribe([&](const auto& reply) { invitations = reply; });
  WaitUntil([&] { return invitations != nullptr; });
  const auto& guild = *std::ranges::find(invitations->guilds(), 1u, &proto::GuildForList::guild_id);
  EXPECT_EQ(guild.inviter_player_name(), world.Player(kOther).Get<proto::StoredData>().player().nickname());
}

TEST_F(GuildJourney, BlockedPlayerCannotInvite) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  world.Player(sample::kFenwick).Merge("proto.StoredData { block { list { key: 7 value { target_player_id: 7 } } } }");
  Await(net::GuildInviteApi::RequestAsync(sample::kFenwick));
  world.Edit(kPlayer, [](world::Request& request) {
    EXPECT_FALSE(world::HasRequest(request, world::kInvitation, 1, sample::kFenwick));
  });
}

TEST_F(GuildJourney, InvitationOfDeletedPlayerIsListed) {
  LogIn();
  for (auto& request : *world.Shared().Get<pmisc::GuildMemberRequestList>().mutable_list())
    request.set_sender_player_id(12345);
  scene::Transition::Jump("guild_search");
  Settle();
  EXPECT_TRUE(Shows("invites you"));
}

TEST_F(GuildJourney, SearchListHasDateOfFounding) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  std::shared_ptr<const proto::GuildSearchList> found;
  others << net::GuildApi::SearchListAsync("Owls", false, 0, 0).Subscribe([&](const auto& reply) { found = reply; });
  WaitUntil([&] { return found != nullptr; });
  EXPECT_NEAR(double(std::stoll(found->guilds(0).created_at(), nullptr, 16)), double(world.UnixNow()), 60);
}

TEST_F(GuildJourney, MemberDonatesAndLeaves) {
  JoinGuild();
  Open("guild_joined_top");
  Press("positiveButton");  // the daily bonus
  const auto before = Stored().player();
  Press("buttonDonation");
  Press("buttonDonate");
  EXPECT_EQ(Stored().player().dodo(), before.dodo() - 50000);
  EXPECT_EQ(Stored().player().guild_coin(), before.guild_coin() + 25);
  EXPECT_TRUE(Shows("You gave 50,000 dodos."));
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("Dodos (5/5)"));
  EXPECT_THAT(Texts(), Contains("Give again"));
  Press("closeButton");

  Press("buttonSetting");
  Press("buttonLeave");
  RefuseNext("/guild/member/leave");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(GuildId(), 1u);
  Press("buttonLeave");
  Press("positiveButton");
  EXPECT_EQ(GuildId(), 0u);
  Press("positiveButton");
  EXPECT_EQ(Scene(), "guild_formationapply");
}

TEST_F(GuildJourney, NewDayDuringQuestionMakesDonationFreeAgain) {
  JoinGuild();
  Open("guild_joined_top");
  Press("positiveButton");  // the daily bonus
  for (const char* button : {"buttonDonation", "buttonDonate", "positiveButton", "buttonReset"}) Press(button);
  support::SetTimeOfDay(world, {5, 0, 0}, 1);
  Press("positiveButton");
  EXPECT_TRUE(Shows("A new day has begun"));
  EXPECT_EQ(Requests("/guild/donation/reset"), 0);
  EXPECT_TRUE(Shows("Dodos (0/5)"));
}

TEST_F(GuildJourney, DonationWithoutDodosOffersSources) {
  ChangePlayer("guild_info { guild_id: 1 } player { dodo: 999 }");
  for (auto& [id, item] : *Stored().mutable_item()->mutable_list()) item.set_quantity(0);
  Open("guild_joined_top");
  Press("positiveButton");  // the daily bonus
  EXPECT_EQ(app::GuildContext::Instance().GuildDetail()->donate_badge(), 0u) << "there is nothing to give";
  Press("buttonDonation");
  Press("buttonDonate");
  Press("jumps.0/button");
  EXPECT_EQ(Scene(), "dungeon_treasure");
}

TEST_F(GuildJourney, DeletedPlayerLeavesGuild) {
  LogIn();
  const auto members = [this] { return world.Shared().Get<proto::GuildSummaryList>().guilds(0).member_count(); };
  const uint32_t before = members();
  Await(net::GuildJoinApi::RequestAsync(1));
  EXPECT_EQ(members(), before + 1);
  Await(net::PlayerApi::DeleteAsync(Stored().player().id()));
  EXPECT_EQ(members(), before);
}

TEST_F(GuildJourney, DeletedLeaderIsReplaced) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 0xff));
  auto& member = *world.Player(sample::kFenwick).Get<proto::StoredData>().mutable_guild_info();
  member.set_guild_id(GuildId());
  Await(net::PlayerApi::DeleteAsync(Stored().player().id()));
  EXPECT_EQ(world.Player(sample::kFenwick).Get<proto::StoredData>().guild_info().guild_member_role(),
            uint32_t{proto::GuildMemberRole::Master});
}

TEST_F(GuildJourney, PlayersSucceedLeaderBeforeBots) {
  constexpr uint64_t kMember = 21;
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 0xff));
  world.AddPlayer(kMember);
  world.Player(sample::kFenwick).Get<proto::PlayerSummary>().set_power(1'000'000);
  using Role = proto::GuildMemberRole;
  for (const auto& [id, role] :
       std::map<uint64_t, Role::Enum>{{sample::kFenwick, Role::SubMaster}, {kMember, Role::Member}}) {
    auto& member = *world.Player(id).Get<proto::StoredData>().mutable_guild_info();
    member.set_guild_id(GuildId());
    member.set_guild_member_role(role);
  }
  Await(net::PlayerApi::DeleteAsync(Stored().player().id()));
  EXPECT_EQ(world.Player(kMember).Get<proto::StoredData>().guild_info().guild_member_role(),
            uint32_t{proto::GuildMemberRole::Master});
}

TEST_F(GuildJourney, ScreensLeadFormerMemberHome) {
  for (const std::string scene : {"guild_joined_top", "gvg_bidding", "gve_top", "guild_castle", "dungeon_holybeast",
                                  "dungeon_guild", "gvg_training"}) {
    ChangePlayer("guild_info { guild_id: 1 }");
    scene == "guild_joined_top" ? LogIn() : Await(net::GuildApi::DetailAsync());
    Stored()
        .mutable_guild_info()
        ->Clear();  // the client doesn't know it yet, and may be asking for the guild's missions
    scene::Transition::Jump(scene);
    WaitForText("You don't belong to a guild.");
    player.Touch("positiveButton");
    WaitForScene("field_normal");
    player.CloseArrivalDialogs();
  }
}

TEST_F(GuildJourney, ExpulsionLeadsOutOfHall) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("guild_joined_top");
  Press("positiveButton");  // the daily bonus
  Stored().mutable_guild_info()->Clear();
  Await(net::PlayerApi::LoadAsync());  // any reply may bring the news first
  support::HearNotice(proto::PushNotificationGenericType::GuildExcluded, "Mira");
  Settle();
  EXPECT_THAT(Texts(), Contains("You don't belong to a guild."));
  Press("positiveButton");
  WaitUntil([] { return Scene() == "field_normal"; });
}

TEST_F(GuildJourney, ExpulsionLeadsHomeFromEveryGuildScreen) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  for (const std::string scene :
       {"guild_castle", "guild_members", "guild_warehouse", "dungeon_guild", "gve_top", "gvg_training"}) {
    world.Edit(kPlayer, [](world::Request& request) {
      if (request.Data().guild_info().guild_id() == 0)
        world::EnterGuild(request, 1, kPlayer, proto::GuildMemberRole::Member);
    });
    Await(net::PlayerApi::PlayerSync());
    scene::Transition::Jump(scene);
    Settle();
    world.Edit(kDeputy, [](world::Request& request) { world::LeaveGuild(request, kPlayer); });
    WaitForText("You don't belong to a guild.");
    EXPECT_EQ(std::ranges::count(Texts(), "You don't belong to a guild."), 1) << scene;
    Press("positiveButton");
    WaitForScene("field_normal");
    player.CloseArrivalDialogs();
  }
}

struct GuildsPage : GuildJourney {
  // The page of a guild that the player has asked to take them.
  void Ask() {
    LogIn();
    world.Edit(kPlayer,
               [](world::Request& request) { world::AddRequest(request, world::kApplication, kGuild, kPlayer, ""); });
    scene::Transition::Jump("guild_notjoined_top", std::make_shared<GuildNotJoinedTopArgs>(kGuild));
    Settle();
    EXPECT_TRUE(Shows("Withdraw request"));
  }
  static constexpr uint64_t kGuild = 2, kLeader = 59201;
};

TEST_F(GuildsPage, AcceptedPlayerEntersHall) {
  Ask();
  const uint32_t power = character::TotalFightingPower();
  world.Edit(kLeader, [](world::Request& request) {
    world::EnterGuild(request, kGuild, kPlayer, proto::GuildMemberRole::Member);
  });
  WaitForText("Welcome to Crown of Embers!");
  EXPECT_GT(character::TotalFightingPower(), power) << "with the castle's share";
}

TEST_F(GuildsPage, DeletedGuildIsToldOnce) {
  Ask();
  auto& guilds = *world.Shared().Get<proto::GuildSummaryList>().mutable_guilds();
  guilds.erase(std::ranges::find(guilds, kGuild, &proto::GuildSummary::guild_id));
  Press("buttons.0");
  Press("positiveButton");
  player.Wait(70);  // the page asks every 30 seconds
  EXPECT_EQ(std::ranges::count(Texts(), "This guild no longer exists."), 1);
  player.Touch("positiveButton");
  WaitForScene("field_normal");
}

TEST_F(GuildsPage, RejectedRequestCanBeMadeAgain) {
  Ask();
  world.Edit(kLeader,
             [](world::Request& request) { world::TakeRequest(request, world::kApplication, kGuild, kPlayer); });
  Press("buttons.0");
  Press("positiveButton");
  WaitForText("Ask to join");
}

TEST_F(GuildJourney, DonatedItemsAreAddedToGuild) {
  ChangePlayer(
      "guild_info { guild_id: 1 } item { list { key: 30001 value { item_id: 30001 quantity: 7 } }"
      " list { key: 21002 value { item_id: 21002 quantity: 2 } } }");
  LogIn();
  const uint64_t wood = world.Shared().Get<pmisc::GuildList>().list(0).wood();
  Await(net::ItemApi::UseAsync(30001, 5));
  Await(net::ItemApi::UseAsync(21002, 2));
  EXPECT_EQ(world.Shared().Get<pmisc::GuildList>().list(0).wood(), wood + 5);
  const auto& tickets = world.Shared().Get<pmisc::GuildItemList>().list();
  EXPECT_EQ(std::ranges::find(tickets, 21002u, &pmisc::GuildItem::item_id)->quantity(), 2u);
}

TEST_F(GuildJourney, ContributionIsSumOfAllMembers) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  LogIn();
  const auto reply = [this] {
    const auto call = net::GuildApi::DetailAsync();
    Await(call);
    return app::GuildContext::Instance().GuildDetail();
  };
  const uint32_t before = reply()->contribution_guild();
  auto& other = world.AddPlayer(8);
  other.Get<pmisc::GuildDonation>().set_dodo(1);
  other.Get<pmisc::GuildMember>().set_weekly_point(160);
  other.Get<pmisc::GuildMember>().set_updated_point_at(engine::ToString(world.UnixNow(), "X"));
  const auto after = reply();
  EXPECT_EQ(after->contribution_guild(), before + 160);
  EXPECT_EQ(after->donation_members_size(), 1);
  EXPECT_EQ(after->donation().dodo(), 0u) << "the own ones";

  world.Edit(kPlayer, [](world::Request& request) { world::LeaveGuild(request, 8); });
  EXPECT_EQ(reply()->contribution_guild(), before + 160) << "it counts until the week ends";
}

TEST_F(GuildJourney, DonationDayBeginsAtFour) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("field_normal");
  const auto givesAt = [this](int hour, int days = 0) {
    support::SetTimeOfDay(world, {hour, 0, 0}, days);
    const uint64_t dodo = Stored().player().dodo();
    Await(net::GuildApi::DonateAllAsync());
    return Stored().player().dodo() < dodo;
  };
  EXPECT_TRUE(givesAt(1, 1));
  EXPECT_FALSE(givesAt(3));
  EXPECT_TRUE(givesAt(5, 1));
}

TEST_F(GuildJourney, LeaderEditsBoards) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonOpenBoard");
  Press("inputs.0");
  engine::Input::Current().Type(": cake");
  Press("saveButtons.0");
  Press("placeButtons.2");
  EXPECT_EQ(Stored().guild_info().guild_board_announcement().title(), "This week: cake");
  Press("closeButton");
  EXPECT_THAT(Texts(), Contains("This week: cake"));
}

TEST_F(GuildJourney, MemberReadsBoards) {
  JoinGuild();
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonOpenBoard");
  EXPECT_TRUE(Shows("The leader and the deputies write here."));
  EXPECT_FALSE(Shows("Contest")) << "where a board is shown isn't theirs to choose";
}

TEST_F(GuildJourney, SettingsAreSavedWithIntroduction) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonSetting");
  Press("introductionText");
  engine::Input::Current().Type("\b\b\b\b\b\b\b\b\b\bLanterns!");  // it is full
  Press("dropdownPlayStyle");
  engine::Input::Current().KeyDown(engine::Key::Back);  // closes the list only
  Settle();
  Press("buttonOk");
  EXPECT_EQ(Requests("/guild/update/description"), 1);
  Press("buttonSetting");
  EXPECT_TRUE(Shows("Lanterns!"));
}

TEST_F(GuildJourney, SavedSettingsAreHeardUnlessRefused) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_joined_top");
  for (const char* button : {"positiveButton", "buttonSetting"}) Press(button);
  support::HeardSounds heard;
  RefuseNext("/guild/update/setting", net::ApiErrorCode::GuildPermissionError);
  Press("buttonOk");
  EXPECT_THAT(heard.cues, ElementsAre("se_ui_sys_07")) << "only the message's dialog";
  Press("positiveButton");
  heard.cues.clear();
  Press("buttonOk");
  EXPECT_THAT(heard.cues, ElementsAre("se_ui_sys_02", "se_ui_sys_08"));
}

TEST_F(GuildJourney, SettingsOfOtherLeadersStay) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_joined_top");
  for (const char* button : {"positiveButton", "buttonSetting", "permissionEveryone"}) Press(button);
  const auto guild = [this]() -> pmisc::Guild& { return *world.Shared().Get<pmisc::GuildList>().mutable_list(0); };
  constexpr auto kApproval = static_cast<uint32_t>(net::GuildJoinType::Approval);
  guild().set_join_type(kApproval);
  Press("buttonOk");
  EXPECT_EQ(guild().dungeon_type(), static_cast<uint32_t>(net::DungeonGuildDungeonPermission::MasterAndSubMaster));
  EXPECT_EQ(guild().join_type(), kApproval);
}

TEST_F(GuildJourney, LeaderEditsMessageToMembers) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonSetting");
  Press("buttonMessage");
  Press("inputText");
  engine::Input::Current().KeyDown(engine::Key::End);
  engine::Input::Current().Type(" All of them!");
  RefuseNext("/guild/update/message");
  Press("buttonSave");
  Press("positiveButton");
  Press("buttonSave");  // the text is still there
  Press("buttonMessage");
  EXPECT_THAT(Texts(), Contains("Cake in the hall on Friday. Bring your lanterns. All of them!"));
}

}  // namespace
}  // namespace guild
