#include "engine/task/waits.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "journey/walker.h"
#include "net/api/battle_api.h"
#include "net/api/enumerations.h"
#include "net/api/guild_contents_api.h"
#include "pmisc/guild.pb.h"
#include "pmisc/raid.pb.h"
#include "proto/reward.pb.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/notice.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/handlers/guild/holy_beasts.h"
#include "world/party/party_services.h"
#include "world/referee/battles.h"
#include "world/referee/raids.h"

namespace guild {
namespace {

struct GuildRaidsJourney : support::JourneyTest {
  // In the middle of a week, in which the first dungeon has been cleared: no week ends during the test.
  GuildRaidsJourney() {
    support::GoToWeekday(world, engine::DayOfWeek::Wednesday);
    auto& cleared = *world.Shared().Get<pmisc::GuildDungeonList>().mutable_list(0);
    cleared.set_last_clear_at(engine::ToString(world.UnixNow(), "X"));
    cleared.set_last_update_at(cleared.last_clear_at());
  }

  void Enter(const std::string& scene, int role) {
    ChangePlayer(engine::Format("guild_info {{ guild_id: 1 guild_member_role: {0} }}", role));
    Open(scene);
    Press("Cell0/button");
  }
  // "Start" has made a party, which ends with the lobby.
  void GoBackTo(const std::string& scene) {
    Press("back");
    WaitForScene(scene);
    WaitUntil([] { return !social::party::CurrentParty::Get().IsInRoom(); });
    Settle();
  }
  void WinInLobby() {
    WaitUntil([] { return Scene() == "field_lobby"; });
    Settle();
    Press("startButton");
    player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
    world.Battles().ForceWin();
    player.GoOnUntil([] { return Scene() == "field_lobby"; });
    WaitForText("You have received these rewards");
  }
};

TEST_F(GuildRaidsJourney, GuildOpensDungeonAndDefeatsFirstBoss) {
  Enter("dungeon_guild", 1);
  WaitForText("Cleared this week");
  Press("Cell1/button");
  RefuseNext("/guild/dungeon/open", net::ApiErrorCode::GuilDungeonOpenPermissionError);
  Press("activeButton");
  WaitForText("doesn't allow you to open this dungeon");
  Press("positiveButton");
  Press("activeButton");
  WinInLobby();
  Press("closeButton");
  player.WaitUntil([] { return social::party::CurrentParty::Get().CurrentRoom()->Property().StageId() == 3909132; },
                   "the next boss");

  Settle();
  GoBackTo("dungeon_guild");
  WaitForText("Time left");
  Press("giveupButton");
  Press("positiveButton");
  WaitForText("Your guild has given up \"The flooded archive (Hard)\".");
  WaitForText("Failed");
}

// A victory would count for nothing.
TEST_F(GuildRaidsJourney, RaidGivenUpMeanwhileEndsItsBattle) {
  Enter("dungeon_guild", 1);
  Press("Cell1/button");
  Press("activeButton");
  WaitUntil([] { return Scene() == "field_lobby"; });
  Settle();
  Press("startButton");
  player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
  Await(net::DungeonGuildApi::Retier(913));
  WaitForText("This raid is already over.");
  player.GoOnUntil([] { return Scene() == "field_lobby"; });
}

// She has never been in a guild dungeon. Others have defeated this one's first boss.
TEST_F(GuildRaidsJourney, NewMemberDefeatsALaterBoss) {
  auto& dungeon = *world.Shared().Get<pmisc::GuildDungeonList>().add_list();
  dungeon = world.Shared().Get<pmisc::GuildDungeonList>().list(0);
  dungeon.set_guild_dungeon_id(913);
  dungeon.set_last_clear_stage_id(3909131);
  dungeon.set_last_clear_at("0");
  Enter("dungeon_guild", 1);
  Press("Cell1/button");
  Press("activeButton");
  WinInLobby();
}

TEST_F(GuildRaidsJourney, RewardsOfTheLastBossAreInView) {
  auto& dungeon = *world.Shared().Get<pmisc::GuildDungeonList>().add_list();
  dungeon = world.Shared().Get<pmisc::GuildDungeonList>().list(0);
  dungeon.set_guild_dungeon_id(913);
  dungeon.set_last_clear_stage_id(3909132);
  dungeon.set_last_clear_at("0");
  Enter("dungeon_guild", 1);
  Press("Cell1/button");
  Press("activeButton");
  WinInLobby();
  player.WaitUntil([] { return social::party::CurrentParty::Get().CurrentRoom()->Property().StageId() == 0; },
                   "the end of the dungeon");
  Settle();
  EXPECT_FALSE(Shows("Every boss of this guild dungeon has been defeated"));
  Press("closeButton");
}

TEST_F(GuildRaidsJourney, RaidsOpenedByOthersAreShown) {
  Enter("dungeon_guild", 1);
  Press("Cell1/button");
  EXPECT_FALSE(Shows("Time left"));
  Await(net::DungeonGuildApi::Open(913));  // as another who leads the guild would
  support::HearNotice(proto::PushNotificationGenericType::GuildNewMember, "Fenwick");
  WaitForText("Time left");

  scene::Transition::Jump("dungeon_holybeast");
  Settle();
  Press("Cell0/button");
  EXPECT_FALSE(Shows("Start"));
  Await(net::DungeonHolyBeastApi::Summon(3100012));
  support::HearNotice(proto::PushNotificationGenericType::GuildNewMember, "Fenwick");
  WaitForText("Start");
}

TEST_F(GuildRaidsJourney, ClearedDungeonIsResetForMoonSand) {
  Enter("dungeon_guild", 1);
  Press("resetButton");
  Press("checkBox");
  RefuseNext("/guild/dungeon/reset/multiple");
  Press("buttonReset");
  Press("positiveButton");
  Press("positiveButton");
  Press("resetButton");
  Press("checkBox");
  Press("buttonReset");
  Press("positiveButton");
  WaitForText("The guild dungeon has been reset");
  EXPECT_EQ(world.Shared().Get<pmisc::GuildList>().list(0).moon(), 15u);
}

TEST_F(GuildRaidsJourney, LeaderSummonsAndDefeatsHolyBeast) {
  Enter("dungeon_holybeast", 1);
  RefuseNext("/holybeast/summon", net::ApiErrorCode::HolyBeastSummonPermissionError);
  Press("buttonToStart/button");
  Press("positiveButton");
  WaitForText("doesn't allow you to summon");
  Press("positiveButton");
  Press("buttonToStart/button");
  WaitForText("This uses: 1 × Bone whistle");
  Press("positiveButton");
  const auto& presents = world.Player().Get<proto::PresentBoxList>().list();
  EXPECT_EQ(presents.rbegin()->box_info().present_title(), "For summoning a holy beast");
  WinInLobby();
  WaitForText("Defeated");
  EXPECT_FALSE(Shows("This holy beast has been defeated")) << "who has won needs no refusal";
  Press("closeButton");
  const auto& items = world.Shared().Get<pmisc::GuildItemList>().list();
  EXPECT_EQ(std::ranges::find(items, 21001u, &pmisc::GuildItem::item_id)->quantity(), 1u);
  GoBackTo("dungeon_holybeast");
  WaitForText("Summon");  // it has been defeated
}

TEST_F(GuildRaidsJourney, JoiningPartyOnBeastScreenLeadsToLobby) {
  Enter("dungeon_holybeast", 2);
  world.AddPlayer(8);
  social::party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndCreateRoomAsync());
  auto& party = social::party::CurrentParty::Get();
  Await(party.ConnectAndJoinRoomAsync(tomas.CurrentRoom()->Id()));
  WaitForScene("field_lobby");

  // A member may look at the beasts meanwhile, even if the connection is lost and restored.
  scene::Transition::Jump("dungeon_holybeast");
  Settle();
  const auto rejoined = engine::FirstOf(party.EventListener().ObserveJoinRoom());
  world.Parties().CutStream(sample::kMira);
  WaitUntil([&] { return rejoined.IsDone(); });
  Settle();
  EXPECT_EQ(Scene(), "dungeon_holybeast");
}

TEST_F(GuildRaidsJourney, LobbyHearsOfBeastDefeatedByOthers) {
  Enter("dungeon_holybeast", 1);
  Press("buttonToStart/button");
  Press("positiveButton");
  WaitForScene("field_lobby");
  WaitForText("Players in the raid");
  world.Edit(sample::kMira, [](world::Request& request) {
    const uint32_t raidId = request.Shared<pmisc::HolybeastRaidList>().list(0).raid_id();
    world::CloseRaid(request, raidId);
    world::WinHolyBeast(request, raidId);
  });
  WaitForText("This holy beast has been defeated");
  Press("positiveButton");
  EXPECT_TRUE(Shows("No stage has been chosen yet"));
}

TEST_F(GuildRaidsJourney, AreaWithoutStagesOpens) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  LogIn();
  support::AddMasterRows(
      "text_lang { id: 1 text: 'Under repair' }"
      "area { id: 9000 contents_id: 9 text_name: 1 open_date: '1' close_date: '7fffffff' }"
      "area { id: 10000 contents_id: 10 text_name: 1 open_date: '1' close_date: '7fffffff' }");
  for (const uint32_t areaId : {9000, 10000}) common::UnlockPrefsUtil::SetAreaUnlock(areaId);  // had stages once
  for (const std::string scene : {"dungeon_guild", "dungeon_holybeast"}) {
    scene::Transition::Jump(scene);
    Settle();
    Press("Cell0/button");
    for (const auto* const button : {"rankingBonusDialogButton", "buttonToDisplayRewardsDetails"})
      EXPECT_FALSE(journey::FindTouchable(button)) << scene;
    Press("back");
  }
}

TEST_F(GuildRaidsJourney, PlayerWithoutGuildIsLedHome) {
  LogIn();
  for (const std::string scene : {"dungeon_guild", "dungeon_holybeast"}) {
    scene::Transition::Jump(scene);
    player.Touch("positiveButton");
    WaitForScene("field_normal");
    player.CloseArrivalDialogs();
  }
}

TEST_F(GuildRaidsJourney, BotLeadersSummonBeastOnLaterDay) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  const auto beasts = [this] { return world.Shared().Get<pmisc::HolybeastRaidList>().list_size(); };
  Await(net::DungeonHolyBeastApi::Top());
  EXPECT_EQ(beasts(), 0);
  world.SetUnixNow(world.UnixNow() + 86'400);
  Await(net::DungeonHolyBeastApi::Top());
  EXPECT_EQ(beasts(), 1);
  const auto raid = [this] { return world.Shared().Get<pmisc::HolybeastRaidList>().list(0).raid_id(); };
  const auto first = raid();
  world.SetUnixNow(world.UnixNow() + 86'400);
  Await(net::DungeonHolyBeastApi::Top());
  EXPECT_NE(raid(), first) << "an escaped beast makes room for the next one";
}

TEST_F(GuildRaidsJourney, MemberCannotSummonBeast) {
  Enter("dungeon_holybeast", 0);
  Press("buttonToStart/button");
  WaitForText("Only your guild's leader");
  EXPECT_EQ(Requests("/holybeast/summon"), 0);
}

}  // namespace
}  // namespace guild
