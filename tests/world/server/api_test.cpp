// Tests of the world's API with single requests, without a client.

#include "world/server/api.h"
#include "pmisc/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/enum_system.pb.h"

#include <gmock/gmock.h>

#include "app/singleton.h"
#include "app/stored_data/stored_context.h"
#include "engine/io/files.h"
#include "engine/text/format.h"
#include "master/master_data.h"
#include "master/text_tables.h"
#include "net/errors/api_error_code.h"
#include "pcommon/common.pb.h"
#include "pmisc/guild.pb.h"
#include "proto/account.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/gvg.pb.h"
#include "proto/lobby.pb.h"
#include "proto/player.pb.h"
#include "proto/reward.pb.h"
#include "proto/shop.pb.h"
#include "proto/social.pb.h"
#include "support/expected_error.h"
#include "support/full_disk.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "support/temporary_folder.h"
#include "world/belongings.h"
#include "world/chat/chat_log.h"
#include "world/conditions.h"
#include "world/database.h"
#include "world/delta.h"
#include "world/handlers/guild/guild_dungeons.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/social/friends.h"
#include "world/referee/reward_rates.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr int64_t kApiNow = 1'800'000'000;

void GrantForTest(Request& request) {
  const auto kind = static_cast<proto::RewardItemCategory::Enum>(request.Number("kind"));
  Grant(request, kind, request.Number("quantity"), request.Number("id"));
}

void GiveForTest(Request& request) {
  request.RecordsOf(request.PathId()).Get<proto::StoredData>().mutable_player()->set_yell(1);
  request.Shared<proto::WorldInfo>().add_list();
  Pay(request, app::Currency::Dodo, request.Number("price"));
}

void WinForTest(Request& request) { WinGuildDungeon(request, request.Number("raid_id"), "Mira"); }

const Routes testRoutes = {{"/test/grant", GrantForTest}, {"/test/give", GiveForTest}, {"/test/win", WinForTest}};

struct WorldApi : testing::Test {
  WorldApi() { Restart(); }
  ~WorldApi() override { app::Hanger::ResetProcessState(); }

  void Restart() {
    static const auto tables = std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master"));
    database.emplace("data/world", folder / "saves", kApiNow);
    api.emplace(Api::Settings{*database, tables, {}, "data/world/answers", 1});
  }

  loopback::HttpAnswer Send(const std::string& path, const std::string& form = "") {
    return api->Answer({.method = "POST", .path = path, .headers = headers, .body = form}, now);
  }
  template <class T = proto::Nocontent>
  T Reply(const std::string& path, const std::string& form = "") {
    const auto answer = Send(path, form);
    EXPECT_EQ(answer.status, 200) << path;
    T reply;
    EXPECT_TRUE(reply.ParseFromString(answer.body));
    return reply;
  }
  pcommon::Error RefusalOf(const std::string& path, const std::string& form = "") {
    const auto answer = Send(path, form);
    pcommon::Error error;
    EXPECT_TRUE(answer.status == 400 && error.ParseFromString(answer.body)) << path;
    return error;
  }
  // Returns the code of a refusal, which is the whole answer or a part of the reply; 0 if the request succeeded.
  int64_t CodeOf(const std::string& path, const std::string& form) {
    const auto answer = Send(path, form);
    pcommon::Error error;
    if (answer.status != 200) return error.ParseFromString(answer.body) ? error.code() : -1;
    const auto reply = Routes::Find(path)->emptyReply();
    EXPECT_TRUE(reply->ParseFromString(answer.body));
    const auto& type = *reply->GetDescriptor();
    for (int i = 0; i < type.field_count(); ++i)
      if (type.field(i)->message_type() == pcommon::Error::descriptor())
        error.CopyFrom(reply->GetReflection()->GetMessage(*reply, type.field(i)));
    return error.code();
  }
  void LogIn(const std::string& installation) {
    headers["X-Kelpa-App-Session"] =
        Reply<proto::AccountAuthorize>("/account/authorize", "uuid=" + installation).token();
  }
  proto::StoredData& Data(uint64_t id = 7) { return database->FindPlayer(id)->Get<proto::StoredData>(); }

  const support::TemporaryFolder folder;
  int64_t now = kApiNow;
  std::optional<Database> database;
  std::optional<Api> api;
  engine::HttpHeaders headers;
};

TEST_F(WorldApi, RefusesInvalidAndForbiddenRequests) {
  LogIn("a");
  const Records before = *database->FindPlayer(sample::kMira);
  const std::pair<const char*, const char*> cases[] = {
      {"/item/sell", ""},
      {"/item/sell", "item_id=5001&quantity=-1"},
      {"/item/sell", "item_id=5001&quantity=4294967296"},
      {"/item/sell", "item_id=5001&quantity=121"},
      {"/item/sell", "item_id=4&quantity=1"},
      {"/item/sell", "&&=%&item_id"},
      {"/equipment/sell", "equipment_id=524&equipment_id=524"},
      {"/equipment/sell", "equipment_id=501"},
      {"/shop/buy", "shop_item_id=1&quantity=4294967295"},
      {"/ranking/list", "type=1&limit=10"},
      {"/gacha/purchase", "gacha_id=1&mode=99"},
      {"/player/change/nickname", "nickname=%FF"},
      {"/player/delete", "player_id=8"},
      {"/functional/tutorial/set", "function_id=123&step=1"},
      {"/test/give/99", "price=1"},
      {"/test/give/7", "price=4000000000"},
  };
  for (const auto& [path, form] : cases) EXPECT_EQ(Send(path, form).status, 400) << path << " " << form;
  EXPECT_EQ(Reply<proto::ShopItemReceiveList>("/shop/buy", "shop_item_id=2&quantity=4").error().code(), 9002);
  EXPECT_TRUE(*database->FindPlayer(sample::kMira) == before);
  EXPECT_EQ(database->Shared().Get<proto::WorldInfo>().list_size(), 0);
}

// Requests that only a modified client sends, with the code of their refusal.
TEST_F(WorldApi, RefusesRequestsThatClientScreensPrevent) {
  LogIn("a");
  auto& guild = *Data().mutable_guild_info();
  guild.set_guild_id(1);
  guild.set_guild_member_role(proto::GuildMemberRole::Master);
  Data().mutable_vip()->set_rank(0);
  using Code = net::ApiErrorCode;
  std::string ids;
  for (int id = 0; id <= 1000; ++id) ids += "player_id=" + std::to_string(id) + "&";
  const std::string room = "gvg_id=2&description=x&password=x&power=0";
  const struct {
    const char* path;
    std::string form;
    int64_t code;
  } cases[] = {
      {"/shop/buy", "shop_item_id=581001&quantity=1", Code::ShopConditionError},  // for VIP rank 1
      {"/shop/buy", "shop_item_id=520102&quantity=1", Code::ShopConditionError},  // for a market of level 5
      {"/shop/buy", "shop_item_id=520152&quantity=1", Code::ShopConditionError},  // for holders of a great fortress
      {"/shop/buy", "shop_item_id=520044&quantity=1", Code::ShopConditionError},  // for level 45
      {"/shop/buy", "shop_item_id=520142&quantity=1", Code::ExpiredTimeError},    // an assault order, without a round
      {"/gvg/practice/entry", room + "&member_limit=10&match_time=10000000", Refusal::kInvalidRequest},
      {"/gvg/practice/entry", room + "&member_limit=1000&match_time=15", Refusal::kInvalidRequest},
      {"/guild/update/boardtitle", "seq=7&text=x", Refusal::kInvalidRequest},
      {"/guild/change/name", "name=%3Cb%3EOwls", Refusal::kInvalidRequest},
      {"/player/change/nickname", "nickname=%3Cb%3EMira", Refusal::kInvalidRequest},
      {"/chat/group/create", "name=%3Cb%3E", Refusal::kInvalidRequest},
      {"/battle/raid/available", "stage_id=1", Refusal::kInvalidRequest},
      {"/battle/raid/available", "stage_id=111004", Refusal::kInvalidRequest},
      {"/holybeast/summon", "stage_id=111004", Refusal::kInvalidRequest},
      {"/player/summary/list", ids, Refusal::kInvalidRequest},
  };
  const Records before = *database->FindPlayer(sample::kMira), shared = database->Shared();
  for (const auto& c : cases) EXPECT_EQ(CodeOf(c.path, c.form), c.code) << c.path << " " << c.form.substr(0, 99);
  EXPECT_TRUE(*database->FindPlayer(sample::kMira) == before);
  EXPECT_TRUE(database->Shared() == shared);
}

TEST_F(WorldApi, GuildActionsNeedTheirRole) {
  for (const char* player : {"a", "b", "a"}) LogIn(player);
  database->Shared().Get<pmisc::GvgBidList>().Clear();
  using Role = proto::GuildMemberRole;
  constexpr Role::Enum kMember = Role::Member, kDeputy = Role::SubMaster, kLeader = Role::Master;
  const struct {
    const char *path, *form;
    std::vector<Role::Enum> allowed;
  } cases[] = {
      {"/guild/update/message", "message=x", {kDeputy, kLeader}},
      {"/guild/update/boardtitle", "seq=1&text=x", {kDeputy, kLeader}},
      {"/guild/update/symbol", "symbol=1&symbol_frame=1&symbol_frame_color=1", {kDeputy, kLeader}},
      {"/guild/change/name", "name=Owls", {kLeader}},
      {"/guild/join/reject", "target_player_id=9", {kDeputy, kLeader}},
      {"/guild/member/role/set", "target_player_id=8&role=2", {kLeader}},
      {"/guild/member/role/set", "target_player_id=7&role=0", {kDeputy}},  // leaders can't give up their role
      {"/guild/member/exclude", "target_player_id=8", {kLeader}},          // a deputy by now
      {"/guild/facility/level/up/start", "master_id=1", {kDeputy, kLeader}},
      {"/guild/warehouse/present", "target_player_ids=7&item_id=1&quantity=1", {kLeader}},
      {"/guild/dungeon/retire", "guild_dungeon_id=922", {kDeputy, kLeader}},
      {"/holybeast/summon", "stage_id=3100012", {kDeputy, kLeader}},
      {"/mission/guild/shared/finishbyitem", "mission_id=1", {kDeputy, kLeader}},
      {"/shop/buff/up", "shop_item_id=520121&buff_lv=1", {kDeputy, kLeader}},
      {"/shop/buy", "shop_item_id=520131&quantity=1", {kLeader}},
      {"/gvg/bid", "battle_field_id=1&value=1", {kDeputy, kLeader}},
      {"/gvg/field/leader/resign", "", {kLeader}},
      {"/gvg/practice/entry", "gvg_id=2", {kDeputy, kLeader}},
      {"/gvg/practice/cancel", "", {kDeputy, kLeader}},
  };
  for (const auto& c : cases) {
    for (const auto role : {kMember, kDeputy, kLeader}) {
      for (const uint64_t id : {7, 8}) {
        auto& guild = *Data(id).mutable_guild_info();
        guild.set_guild_id(1);
        guild.set_guild_member_role(id == 7 ? role : kDeputy);
      }
      using Code = net::ApiErrorCode;
      const int64_t code = CodeOf(c.path, c.form);
      const bool isRefused = code == Code::GuildPermissionError || code == Code::HolyBeastSummonPermissionError ||
                             code == Code::MissionPermissionError;
      EXPECT_EQ(isRefused, std::ranges::count(c.allowed, role) == 0) << c.path << " " << c.form << " role " << role;
    }
  }
}

TEST_F(WorldApi, WarehouseGivesAMemberThreePresentsAWeek) {
  LogIn("a");
  Data().mutable_guild_info()->set_guild_id(1);
  Data().mutable_guild_info()->set_guild_member_role(proto::GuildMemberRole::Master);
  database->Shared().Merge("pmisc.GuildWarehouseList { list { guild_id: 1 item_id: 5001 quantity: 10 } }");
  const auto give = [this] {
    return CodeOf("/guild/warehouse/present", "target_player_ids=7&item_id=5001&quantity=1");
  };
  for (int i = 0; i < 3; ++i) EXPECT_EQ(give(), 0);
  EXPECT_EQ(give(), net::ApiErrorCode::WarehouseGiftPersonalCountError);
}

TEST_F(WorldApi, OnlyALoginOpensAnAccount) {
  Reply<proto::PlayerExist>("/account/exist", "uuid=a");
  EXPECT_EQ(database->FindAccount("a"), 0u);
  LogIn("a");
  EXPECT_EQ(Reply<proto::PlayerExist>("/account/exist", "uuid=a").player().player_id(), 7u);
}

TEST_F(WorldApi, FullWorldKeepsPlayersButNotLoginsWithoutPlay) {
  const auto winBattle = [this](uint64_t id) {
    api->Edit(id, now, [](Request& request) { CountCondition(request, proto::ConditionTypeID::StageClear); });
  };
  LogIn("veteran");
  winBattle(sample::kMira);
  LogIn("visitor");
  Reply("/player/change/comment", "comment=Hello");
  constexpr uint64_t kVisitor = 8;
  api->Edit(sample::kMira, now, [](Request& request) { AskForFriendship(request, kVisitor, sample::kMira); });
  database->startingPlayer.reset();  // accounts without a player aren't saved, which is faster
  for (int i = 0; i < 300; ++i) LogIn("stranger " + std::to_string(i));
  EXPECT_EQ(database->FindAccount("veteran"), sample::kMira);
  EXPECT_EQ(database->FindAccount("stranger 0"), 0u);
  EXPECT_EQ(database->FindAccount("visitor"), 0u);
  EXPECT_EQ(database->FindPlayer(kVisitor), nullptr) << "nobody may get their name and friends";
  const auto& relations = database->FindPlayer(sample::kMira)->Read<proto::PlayerOtherList>().others();
  EXPECT_EQ(std::ranges::count(relations, kVisitor, &proto::OtherPlayer::player_id), 0);

  LogIn("first newcomer");
  LogIn("second newcomer");
  EXPECT_NE(database->FindAccount("first newcomer"), 0u) << "They were replaced before they could play.";
  database->lastSeen[database->FindAccount("first newcomer")] = now;
  for (int i = 0; i < 200; ++i) LogIn("later stranger " + std::to_string(i));
  EXPECT_NE(database->FindAccount("first newcomer"), 0u) << "They are playing.";

  for (uint64_t id = 8; id <= 207; ++id) {
    auto& data = database->Players()[id].Get<proto::StoredData>();
    data.mutable_player()->set_id(id);
    (*data.mutable_condition_progress()->mutable_list())[1].set_condition_type_id(proto::ConditionTypeID::StageClear);
  }
  EXPECT_EQ(RefusalOf("/account/authorize", "uuid=newcomer").code(), net::ApiErrorCode::PlayerLimitError);
  LogIn("veteran");
}

TEST_F(WorldApi, PracticeRoomPasswordIsHiddenFromOtherGuilds) {
  LogIn("a");
  Data().mutable_guild_info()->set_guild_id(1);
  const auto rooms = Reply<proto::GvgPracticeInfo>("/gvg/practice/top").gvg_practice_nominate_list();
  ASSERT_FALSE(rooms.empty());
  for (const auto& room : rooms) EXPECT_EQ(room.gvg_practice_matching().password(), "*");
}

TEST_F(WorldApi, BlockedPlayersCantInviteToChatGroups) {
  for (const char* player : {"a", "b", "a"}) LogIn(player);
  (*Data(8).mutable_block()->mutable_list())[7];
  const auto group = Reply<proto::ChatGroupCreateResultResponse>("/chat/group/create", "name=Owls").group().id();
  Reply("/chat/group/invite", "chat_group_id=" + std::to_string(group) + "&target_uids=8");
  LogIn("b");
  EXPECT_EQ(Reply<proto::ChatGroupWithInviteResponse>("/chat/groups").groups_size(), 0);
}

TEST_F(WorldApi, PracticeRoomOfBotsIsNotThatOfPlayers) {
  LogIn("a");
  Data().mutable_guild_info()->set_guild_id(4);
  Data().mutable_guild_info()->set_guild_member_role(1);
  EXPECT_FALSE(Reply<proto::GvgPracticeInfo>("/gvg/practice/top").has_gvg_practice_matching()) << "players open theirs";
  EXPECT_EQ(Send("/gvg/practice/entry", "gvg_id=9").status, 400) << "there is no such war";
}

TEST_F(WorldApi, GuildsOfPlayersLookForEachOtherToPractise) {
  for (const uint64_t guild : {1, 2, 3, 4}) {
    LogIn("leader " + std::to_string(guild));
    auto& leader = Data(sample::kMira + guild - 1);
    leader.mutable_player()->set_nickname("Leader");
    leader.mutable_guild_info()->set_guild_id(guild);
    leader.mutable_guild_info()->set_guild_member_role(1);
  }
  EXPECT_FALSE(Reply<proto::GvgPracticeInfo>("/gvg/practice/entry", "gvg_id=2").has_gvg_practice_battle());
  LogIn("leader 1");
  const auto found = Reply<proto::GvgPracticeInfo>("/gvg/practice/entry", "gvg_id=2");
  EXPECT_EQ(found.gvg_practice_battle().guild2_id(), 4u);
}

TEST_F(WorldApi, PracticeRoomIsNotReplacedByAnotherDeputy) {
  LogIn("leader");
  Data().mutable_guild_info()->set_guild_id(1);
  Data().mutable_guild_info()->set_guild_member_role(1);
  Reply<proto::GvgPracticeInfo>("/gvg/practice/entry",
                                "gvg_id=2&description=Ours&password=lamp&power=0&member_limit=5&match_time=15");
  EXPECT_EQ(CodeOf("/gvg/practice/entry", "gvg_id=2"), Refusal::kInvalidRequest);
  EXPECT_EQ(Reply<proto::GvgPracticeInfo>("/gvg/practice/top").gvg_practice_matching().description(), "Ours");
}

TEST_F(WorldApi, HourglassesAreUsedOnlyUntilTheBuildEnds) {
  LogIn("leader");
  Data().mutable_guild_info()->set_guild_id(1);
  Data().mutable_guild_info()->set_guild_member_role(1);
  Reply("/guild/facility/level/up/start", "master_id=6");
  const auto rush = [this] {
    return Reply<proto::GuildRushFacilityLevelUpResult>("/guild/facility/level/up/rush", "master_id=6&item_count=6")
        .useditemcount();
  };
  const uint32_t held = database->Shared().Get<pmisc::GuildList>().list(0).facility_item_count();
  EXPECT_EQ(rush(), 6u);
  EXPECT_EQ(rush(), 2u) << "another member was faster";
  EXPECT_EQ(database->Shared().Get<pmisc::GuildList>().list(0).facility_item_count(), held - 8);
}

TEST_F(WorldApi, EditsOfOneSecondMakeDifferentIds) {
  std::set<uint64_t> ids;
  for (int edit = 0; edit < 2; ++edit) api->Edit(0, now, [&ids](Request& request) { ids.insert(request.NewId()); });
  EXPECT_EQ(ids.size(), 2u);
}

TEST_F(WorldApi, PathWithoutAHandlerIsRefusedAndLogged) {
  LogIn("a");
  const support::ExpectedError error("no handler and no answer file");
  for (const char* path : {"/nobody/wrote/this", "/../answers/etc", "/", ""}) EXPECT_EQ(Send(path).status, 500);
  EXPECT_EQ(Send("/etc").status, 200);
}

TEST_F(WorldApi, SessionsOpenOnlyTheirOwnPlayer) {
  EXPECT_EQ(Send("/player/load").status, 400);
  LogIn("a");
  LogIn("b");
  EXPECT_EQ(Reply("/player/load").stored_data().player().id(), 8u);
  Reply("/test/give/7", "price=10");
  EXPECT_EQ(Data(sample::kMira).player().yell(), 1u);
  EXPECT_EQ(Data(8).player().dodo(), Data(sample::kMira).player().dodo() - 10);
  headers["X-Kelpa-App-PlayerId"] = "7";
  EXPECT_EQ(Send("/player/load").status, 400);
}

TEST_F(WorldApi, ClientThatLostAReplyGetsAllData) {
  LogIn("a");
  headers["X-Kelpa-App-Stored-Generation"] = std::to_string(Reply("/player/load").stored_data().generation());
  Data().mutable_rune()->clear_list();
  EXPECT_TRUE(Reply("/item/sell", "item_id=5001&quantity=1").stored_data().item().list().empty());
  const proto::StoredData all = Reply("/player/sync").stored_data();
  EXPECT_EQ(all.item().list().at(sample::kWhetstone).quantity(), 119u);
  EXPECT_THAT(all.rune().del(), testing::Contains(701)) << "an empty list clears nothing";
}

TEST_F(WorldApi, PlayersAreSavedAcrossRestarts) {
  LogIn("a");
  Reply("/serialcode/add", "code=WELCOME");
  Reply("/player/change/nickname", "nickname=%22%7D+%23%C3%A4");
  Reply("/test/give/7", "price=1");
  const Records before = *database->FindPlayer(sample::kMira);
  Restart();
  EXPECT_EQ(Send("/player/sync").status, 400) << "the session is gone";
  LogIn("b");
  LogIn("a");
  EXPECT_TRUE(*database->FindPlayer(sample::kMira) == before);
  EXPECT_EQ(Reply("/player/load").stored_data().player().nickname(), "\"} #ä");
  EXPECT_EQ(Send("/serialcode/add", "code=WELCOME").status, 400);
  EXPECT_EQ(database->Shared().Get<proto::WorldInfo>().list_size(), 1);
}

// The client says so when it shows these rewards. Those of a campaign code always are presents.
TEST_F(WorldApi, RewardsWithoutRoomWaitInThePresentBox) {
  LogIn("a");
  Data().mutable_vip()->Clear();  // a higher rank gives more room
  Data().mutable_player()->set_inventory_slots(0);
  Data().mutable_item()->clear_list();
  (*Data().mutable_equipment()->mutable_list())[9001] =
      Record<puser::Equipment>("id: 9001 equipment_id: 20002 rarity: 1 level: 1");
  for (const uint32_t page : {1, 2, 3, 4}) (*Data().mutable_anima()->mutable_list())[page].set_put(1000);
  Data().mutable_arena()->set_daily_acquired_at("6B49D200");
  Data().mutable_arena()->set_daily_point(130);

  const struct {
    const char *path, *form;
    int presents;
  } cases[] = {{"/serialcode/add", "code=WELCOME", 2},
               {"/equipment/sell", "equipment_id=9001", 1},
               {"/equipment/awakeningreset", "equipment_id=509", 2},
               {"/anima/reward", "anima_area_id=1&target=60", 1},
               {"/arena/reward/daily/receive", "", 2}};
  for (const auto& c : cases) {
    const auto presents = [this] { return Reply<proto::PresentBoxList>("/present/list").list_size(); };
    const int before = presents();
    Reply(c.path, c.form);
    EXPECT_EQ(presents() - before, c.presents) << c.path;
    EXPECT_TRUE(Data().item().list().empty()) << c.path;
  }
}

// Nothing else gives them in that rarity. Beginners start with the first one as HN.
TEST_F(WorldApi, PrizesThatEarlierReleasesGaveAsNBecomeSr) {
  LogIn("a");
  const struct {
    uint32_t equipmentId, before, after;
  } cases[] = {{10003, 1, 5}, {10003, 2, 2}, {10017, 1, 5}, {10017, 2, 5}, {10017, 6, 6}, {10002, 1, 1}};
  auto& owned = *Data().mutable_equipment()->mutable_list();
  for (uint64_t id = 9001; const auto& c : cases) {
    puser::Equipment piece = Record<puser::Equipment>("level: 10 exp: 450 rune1: 701");
    piece.set_id(id);
    piece.set_equipment_id(c.equipmentId);
    piece.set_rarity(c.before);
    owned[id++] = piece;
  }
  database->FindPlayer(sample::kMira)->Get<proto::PresentBoxList>() = Record<proto::PresentBoxList>(
      "list { box_info { id: 1 target_type: 2 target_id: 10017 quantity: 1 }"
      "       equipment_info { equipment_id: 10017 rarity: 1 level: 1 } }"
      "list { box_info { id: 2 target_type: 1 target_id: 5001 quantity: 1 } }");
  const auto loaded = Reply("/player/load").stored_data().equipment().list();
  for (uint64_t id = 9001; const auto& c : cases) {
    const auto& piece = loaded.at(id++);
    EXPECT_EQ(piece.rarity(), c.after) << c.equipmentId << " was " << c.before;
    EXPECT_EQ(piece.level(), 10u);
    EXPECT_EQ(piece.exp() > 450, c.after != c.before);
    EXPECT_EQ(piece.param_option2() != 0, c.after != c.before) << "two options from HR on";
  }
  const auto presents = Reply<proto::PresentBoxList>("/present/list").list();
  EXPECT_EQ(presents[0].equipment_info().rarity(), 5u);
  EXPECT_FALSE(presents[1].has_equipment_info());
}

TEST_F(WorldApi, BlueOrbsPaidForRedOnesEarnVipPoints) {
  LogIn("a");
  auto& orbs = *Data().mutable_currency();
  orbs.set_red_orb(30);
  orbs.set_free_blue_orb(100);
  orbs.set_paid_blue_orb(0);
  const uint32_t before = Data().vip().point();
  Reply("/player/extend/inventory", "count=2");  // costs 100 red orbs
  EXPECT_EQ(Data().currency().free_blue_orb(), 30u);
  EXPECT_EQ(Data().vip().point(), before + 70);
}

// The text format of saves can't be read with unknown fields.
TEST_F(WorldApi, UnknownFieldsAreNotSaved) {
  LogIn("a");
  puser::JobDeck deck = Data().job_deck().list().begin()->second;
  deck.GetReflection()->MutableUnknownFields(&deck)->AddVarint(999, 1);
  EXPECT_EQ(Send("/job/deck/set", deck.SerializeAsString()).status, 200);
  const Records before = *database->FindPlayer(sample::kMira);
  Restart();
  EXPECT_TRUE(*database->FindPlayer(sample::kMira) == before);
}

TEST_F(WorldApi, DamagedSaveIsSetAside) {
  for (const char* player : {"a", "b", "c"}) LogIn(player);
  Reply("/test/give/7", "price=1");
  engine::ReplaceFile(folder / "saves/player-8.txt", "proto.St");
  // A string that isn't UTF-8 makes the whole save unreadable; it is kept as a file.
  engine::ReplaceFile(folder / "saves/player-9.txt", R"(proto.StoredData { player { id: 9 nickname: "\377" } })");
  {
    const support::ExpectedError error("was set aside");
    Restart();
    EXPECT_EQ(error.Count(), 2);
  }
  Restart();
  EXPECT_EQ(Data(sample::kMira).player().yell(), 1u);
  LogIn("b");
  EXPECT_EQ(Reply("/player/load").stored_data().player().id(), 10u) << "others may still name the old players";
  EXPECT_TRUE(std::filesystem::exists(folder / "saves/player-8.txt.damaged"));
}

TEST_F(WorldApi, RefusesTooLongTexts) {
  LogIn("a");
  const std::pair<const char*, std::string> cases[] = {
      {"/player/change/nickname", "nickname="},
      {"/player/change/comment", "comment="},
      {"/guild/create", "symbol=1&symbol_frame=1&symbol_frame_color=1&name="},
      {"/chat/group/create", "name="}};
  for (const auto& [path, form] : cases) {
    EXPECT_EQ(Send(path, form + std::string(50'000, 'x')).status, 400) << path;
    EXPECT_EQ(Send(path, form + "Owls").status, 200) << path;
  }
}

TEST_F(WorldApi, NamesMustNotLookLikeThoseOfOthers) {
  const std::string guild = "symbol=1&symbol_frame=1&symbol_frame_color=1&name=";
  LogIn("a");
  Data(sample::kMira).mutable_player()->set_nickname("Łukasz");
  EXPECT_EQ(CodeOf("/guild/create", guild + "Night%20Owls"), 0);
  LogIn("b");
  using Code = net::ApiErrorCode;
  for (const char* name : {"Łukasz", "Łuk%E2%80%8Dasz", "łukasz", "Łukasz%20", "System", "s%20upport"})
    EXPECT_EQ(CodeOf("/player/change/nickname", std::string("nickname=") + name), Code::PlayerNickNameDupe) << name;
  for (const char* name : {"Night%20Owls", "Night%C2%A0Owls", "night%20owls"})
    EXPECT_EQ(CodeOf("/guild/create", guild + name), Code::DuplicateGuildNameError) << name;
  EXPECT_EQ(CodeOf("/player/change/nickname", "nickname=%20%20"), Refusal::kInvalidRequest);
  EXPECT_EQ(CodeOf("/player/change/nickname", "nickname=山田太郎"), 0);
  EXPECT_EQ(Reply<proto::PlayerSearchList>("/player/search/list", "word=ŁUKASZ").others_size(), 1);
}

TEST_F(WorldApi, NewPlayerIsRegistered) {
  database->startingPlayer.reset();
  LogIn("a");
  EXPECT_EQ(Reply<proto::PlayerList>("/player/list").players_size(), 0);
  EXPECT_EQ(Reply<proto::PlayerCreate>("/player/provisional/registration").players(0).status(), "tmp");
  EXPECT_EQ(Reply("/player/definitive/registration", "nickname=Ada&job_id=1").stored_data().player().tutorial_step(),
            1u);
  EXPECT_EQ(Reply<proto::PlayerList>("/player/list").players(0).nickname(), "Ada");
}

TEST_F(WorldApi, FirstGachaCompanionSuitsTheJob) {
  database->startingPlayer.reset();
  for (const auto& [job, companion] : {std::pair("1", 10013u), {"2", 10014u}, {"3", 10015u}}) {
    LogIn(job);
    Reply("/player/provisional/registration");
    Reply("/player/definitive/registration", engine::Format("nickname=Ada{0}&job_id={0}", job));
    const auto drawn = Reply<proto::GachaResult>("/gacha/purchase", "id=9999&mode=2&count=10");
    ASSERT_EQ(drawn.inventory_size(), 10) << job;
    EXPECT_EQ(drawn.inventory(9).target_id(), companion) << job;
  }
}

TEST_F(WorldApi, GuildSettingDecidesWhoOpensDungeons) {
  LogIn("a");
  Data().mutable_guild_info()->set_guild_id(1);
  auto& guild = *database->Shared().Get<pmisc::GuildList>().mutable_list(0);
  const auto open = [this] {
    return Reply<proto::GuildDungeonTop>("/guild/dungeon/open", "guild_dungeon_id=922").error().code();
  };
  guild.set_dungeon_type(1);
  EXPECT_EQ(open(), net::ApiErrorCode::GuilDungeonOpenPermissionError);
  guild.set_dungeon_type(0);  // the default
  EXPECT_EQ(open(), 0u);
}

TEST_F(WorldApi, RaidHelpersStayUntilTheLastBoss) {
  static constexpr uint32_t kDungeon = 922;
  LogIn("a");
  Data().mutable_guild_info()->set_guild_id(1);
  const auto raidOf = [](const proto::GuildDungeonTop& top) {
    return top.guild_dungeon_raid().at(kDungeon).guild_dungeon().raid_id();
  };
  uint32_t raidId = raidOf(Reply<proto::GuildDungeonTop>("/guild/dungeon/open", "guild_dungeon_id=922"));
  Data().mutable_guild_info()->set_guild_id(0);
  const auto felled = [&] {
    Reply<proto::Nocontent>("/test/win", engine::Format("raid_id={0}", raidId));
    return engine::Format("stage_id=3909221&help_flag=1&raid_id={0}", raidId);
  };
  for (int boss = 1; boss < 3; ++boss) {
    const uint32_t next = raidOf(Reply<proto::GuildDungeonTop>("/guild/dungeon/entry", felled()));
    EXPECT_NE(next, 0u);
    EXPECT_NE(std::exchange(raidId, next), next);
  }
  EXPECT_EQ(RefusalOf("/guild/dungeon/entry", felled()).code(), net::ApiErrorCode::GuildDungeonHelpError);
}

// Other players' records and the client's own save may still have the old id.
TEST_F(WorldApi, DeletedPlayersIdIsNotReused) {
  LogIn("b");
  LogIn("a");
  Reply<proto::PlayerList>("/player/delete", "player_id=8");
  EXPECT_EQ(Reply<proto::PlayerCreate>("/player/provisional/registration").player_id(), 9u);
  Reply<proto::AccountAuthorize>("/account/reset", "uuid=a");
  Restart();
  LogIn("c");
  LogIn("a");
  EXPECT_EQ(Reply<proto::PlayerList>("/player/list").players_size(), 0);
  EXPECT_EQ(Reply<proto::PlayerCreate>("/player/provisional/registration").player_id(), 10u);
}

TEST_F(WorldApi, ClientOfADeletedPlayerReturnsToTheTitle) {
  LogIn("a");
  headers["X-Kelpa-App-PlayerId"] = "7";
  constexpr auto kPanic = static_cast<int64_t>(Refusal::Level::Panic);
  Reply<proto::PlayerList>("/player/delete", "player_id=7");
  EXPECT_EQ(RefusalOf("/player/sync").level(), kPanic);
  Reply<proto::PlayerCreate>("/player/provisional/registration");
  EXPECT_EQ(RefusalOf("/player/sync").level(), kPanic) << "there is a new one";
}

// The disk has room for the player's file, but not for the shared records.
TEST_F(WorldApi, FullDiskRefusesChanges) {
  LogIn("a");
  database->Shared().Get<proto::WorldInfo>().add_list()->set_api(std::string(200'000, 'x'));
  const Records player = *database->FindPlayer(sample::kMira), shared = database->Shared();
  const std::pair<const char*, const char*> cases[] = {
      {"/guild/create", "name=Owls&symbol=1&symbol_frame=1&symbol_frame_color=1"},
      {"/chat/group/create", "name=Owls"},
      {"/player/delete", "player_id=7"}};
  for (const auto& [path, form] : cases) {
    std::optional<support::FullDisk> disk(100'000);
    const auto refusal = RefusalOf(path, form);
    disk.reset();
    EXPECT_EQ(refusal.code(), Refusal::kNotSaved) << path;
    EXPECT_TRUE(*database->FindPlayer(sample::kMira) == player) << path;
    EXPECT_TRUE(database->Shared() == shared) << path;
  }
  for (const auto& [path, form] : cases) EXPECT_EQ(Send(path, form).status, 200) << path;
}

TEST_F(WorldApi, FullDiskKeepsAccounts) {
  LogIn("old");
  LogIn("new");
  const auto code = Reply<proto::AuthorizeInheritPassword>("/account/inherit/password", "uuid=old&password=p").code();
  std::optional<support::FullDisk> disk(0);
  RefusalOf("/account/authorize", "uuid=newest");
  RefusalOf("/account/inherit", "uuid=new&password=p&code=" + code);
  disk.reset();
  EXPECT_EQ(database->FindAccount("old"), 7u);
  EXPECT_EQ(database->FindAccount("new"), 8u);
  LogIn("newest");
  EXPECT_EQ(Reply("/player/load").stored_data().player().id(), 9u);
}

TEST_F(WorldApi, OwnChangesAreSavedAfterAFullDisk) {
  LogIn("a");
  {
    const support::ExpectedError error("Cannot write");
    const support::FullDisk disk;
    api->Edit(sample::kMira, kApiNow, [](Request& request) { request.Player().set_dodo(5); });
  }
  Restart();
  EXPECT_EQ(Data().player().dodo(), 5u);
}

TEST_F(WorldApi, DeletedConversationStaysDeleted) {
  LogIn("a");
  const auto addBot = [this] {
    Records bot;
    bot.Get<proto::StoredData>().mutable_player()->set_id(sample::kThessaly);
    database->AddBot(sample::kThessaly, bot);
  };
  addBot();
  const auto posts = [this] {
    return Reply<proto::ChatMessageListResponse>("/chat/messages", "channel=dm_7_59001&oldest_id=0").messages_size();
  };
  EXPECT_GT(posts(), 0);
  Reply<proto::ChatFriendListResponse>("/chat/friend/delete", "target_uid=59001");
  Restart();
  addBot();
  LogIn("a");
  EXPECT_EQ(posts(), 0);
}

TEST_F(WorldApi, DeletedConversationStaysWithThePartner) {
  for (const char* const player : {"a", "b"}) LogIn(player);
  const auto say = [this](uint64_t author, const std::string& text) {
    proto::ChatPost post;
    post.mutable_message()->set_channel("dm_7_8");
    post.mutable_message()->set_uid(author);
    post.mutable_message()->set_message(text);
    api->Edit(0, now, [&](Request& request) {
      ChatLog(*database, request.SharedRecords(), now).Add(post);
      request.RecordsOf(author == 7 ? 8 : 7).Get<zuzoderaz::Channel>().add_channels("dm_7_8");
    });
  };
  struct Conversation {
    std::vector<std::string> posts;
    bool isListed = false, isUnread = false;
    bool operator==(const Conversation&) const = default;
  };
  // Reading the posts marks them as read.
  const auto seenBy = [this](const std::string& player, uint64_t partner) {
    LogIn(player);
    const auto list = Reply<proto::ChatFriendListResponse>("/chat/directs");
    Conversation seen{.isListed = list.messages().contains(partner) && list.messages().at(partner),
                      .isUnread = list.unreads().contains(partner) && list.unreads().at(partner)};
    const auto page = Reply<proto::ChatMessageListResponse>("/chat/messages", "channel=dm_7_8&oldest_id=0");
    for (const auto& post : page.messages()) seen.posts.push_back(post.message().message());
    return seen;
  };
  const auto remove = [this](const std::string& player, uint64_t partner) {
    LogIn(player);
    Reply<proto::ChatFriendListResponse>("/chat/direct/delete", "target_uid=" + std::to_string(partner));
  };
  say(7, "Dinner at eight?");
  remove("a", 8);
  EXPECT_EQ(seenBy("a", 8), Conversation());
  EXPECT_EQ(seenBy("b", 7), (Conversation{{"Dinner at eight?"}, true, true}));

  say(8, "Gladly!");
  Restart();
  EXPECT_EQ(seenBy("a", 8), (Conversation{{"Gladly!"}, true, true}));
  EXPECT_EQ(seenBy("b", 7), (Conversation{{"Gladly!", "Dinner at eight?"}, true, false}));

  remove("b", 7);
  remove("a", 8);
  EXPECT_TRUE(database->Shared().Read<proto::ChatMessageListResponse>().messages().empty()) << "nobody reads them";
  say(7, "See you.");
  EXPECT_EQ(seenBy("a", 8), (Conversation{{"See you."}, true, false}));
  EXPECT_EQ(seenBy("b", 7), (Conversation{{"See you."}, true, true}));
}

TEST_F(WorldApi, RequestsAboutUnknownPlayersAreRefused) {
  LogIn("a");
  for (const char* path : {"/player/detail/99", "/roriz/player/info", "/battle/top"})
    EXPECT_EQ(RefusalOf(path, "player_id=99").code(), net::ApiErrorCode::NoneFriendRequestTargetError) << path;
  const auto risks =
      Reply<proto::RiskDungeonGetRiskResponse>("/risk_dungeon/get/risk", "area_id=21001&player_ids=7&player_ids=99");
  EXPECT_EQ(risks.risk_map_size(), 2) << "their party goes on";

  LogIn("b");
  LogIn("a");
  auto& known = *database->FindPlayer(sample::kMira)->Get<proto::PlayerOtherList>().add_others();
  known.set_player_id(8);
  known.set_is_friend(1);
  const auto cheered = Reply<proto::YellResult>("/yell/send/all", "target_player_id=99&target_player_id=8");
  EXPECT_EQ(cheered.player_ids_size(), 1) << "the others are still cheered";
  EXPECT_EQ(Send("/tower/top").status, 200) << "some friends are unknown here";
}

TEST_F(WorldApi, RaidsEndWithTheirGuild) {
  constexpr uint32_t kDungeon = 912;
  LogIn("a");
  Reply("/guild/create", "name=Owls&symbol=1&symbol_frame=1&symbol_frame_color=1");
  const auto opened = Reply<proto::GuildDungeonTop>("/guild/dungeon/open", "guild_dungeon_id=912");
  const auto raidId = std::to_string(opened.guild_dungeon_raid().at(kDungeon).guild_dungeon().raid_id());
  LogIn("b");
  const std::string help = "stage_id=3909121&help_flag=1&raid_id=" + raidId;
  EXPECT_EQ(Reply<proto::GuildDungeonTop>("/guild/dungeon/entry", help).guild_id(), opened.guild_id());
  LogIn("a");
  Reply<proto::PlayerList>("/player/delete", "player_id=7");
  LogIn("b");
  EXPECT_EQ(RefusalOf("/guild/dungeon/entry", help).code(), net::ApiErrorCode::GuildDungeonHelpError);
}

TEST_F(WorldApi, DisbandedGuildLosesUnnamedMembers) {
  LogIn("a");
  Reply("/guild/create", "name=Owls&symbol=1&symbol_frame=1&symbol_frame_color=1");
  const uint64_t guildId = Data().guild_info().guild_id();
  database->startingPlayer.reset();
  LogIn("b");
  Reply<proto::PlayerCreate>("/player/provisional/registration");
  Reply<proto::GuildRequestJoinResult>("/guild/join/request", "id=" + std::to_string(guildId));
  EXPECT_EQ(Data(8).guild_info().guild_id(), guildId);
  LogIn("a");
  Reply("/guild/breakup");
  LogIn("b");
  EXPECT_EQ(Reply<proto::GuildDungeonTop>("/guild/dungeon/top").error().code(), net::ApiErrorCode::NoGuildMemberError);
}

TEST_F(WorldApi, ChatGroupPassesToAnotherMember) {
  LogIn("b");
  LogIn("a");
  const int before = database->Shared().Get<zuzoderaz::ChatGroupList>().list_size();
  const auto created = Reply<proto::ChatGroupCreateResultResponse>("/chat/group/create", "name=Owls").group();
  const auto form = "chat_group_id=" + std::to_string(created.id());
  Reply("/chat/group/invite", form + "&target_uids=7");
  Reply<proto::ChatGroupCreateResultResponse>("/chat/group/create", "name=Alone");
  LogIn("b");
  Reply("/chat/group/join", form);
  Reply<proto::AccountAuthorize>("/account/reset", "uuid=a");
  Reply("/chat/group/disband", form);
  EXPECT_EQ(database->Shared().Get<zuzoderaz::ChatGroupList>().list_size(), before);
}

TEST_F(WorldApi, LevelLimitsFriends) {
  LogIn("full");
  LogIn("other");
  Reply<proto::FriendRequestResult>("/friend/request/send", "target_player_id=7");
  auto& others = database->FindPlayer(sample::kMira)->Get<proto::PlayerOtherList>();
  for (uint64_t id = sample::kThessaly; others.others_size() < 60; ++id) {
    auto& known = *others.add_others();
    known.set_player_id(id);
    known.set_is_friend(1);
  }
  LogIn("full");
  EXPECT_EQ(CodeOf("/friend/request/approve", "target_player_id=8"), net::ApiErrorCode::FriendLimitError);
  others.mutable_others()->DeleteSubrange(10, 50);
  EXPECT_EQ(CodeOf("/friend/request/approve", "target_player_id=8"), 0);
}

TEST_F(WorldApi, PlayersWhoAskEachOtherAreFriends) {
  const auto names = [](const auto& list, uint64_t id) {
    return std::ranges::count(list.others(), id, &proto::OtherPlayer::player_id) > 0;
  };
  for (const char* player : {"a", "b"}) LogIn(player);
  EXPECT_EQ(CodeOf("/friend/request/send", "target_player_id=7"), 0);
  LogIn("a");
  EXPECT_EQ(CodeOf("/friend/request/send", "target_player_id=8"), 0);
  EXPECT_TRUE(names(Reply<proto::FriendList>("/friend/list"), 8));
  EXPECT_FALSE(names(Reply<proto::FriendApprovalList>("/friend/approval/list"), 8));
}

TEST_F(WorldApi, OpenFriendRequestsAreLimited) {
  LogIn("receiver");
  LogIn("sender");
  const auto fill = [this](uint64_t playerId, auto set) {
    auto& others = *database->FindPlayer(playerId)->Get<proto::PlayerOtherList>().mutable_others();
    others.Clear();
    for (uint64_t id = 1; id <= 50; ++id) {
      auto& other = *others.Add();
      other.set_player_id(100 + id);
      (other.*set)(1);
    }
  };
  fill(7, &proto::OtherPlayer::set_is_friend_approval);
  EXPECT_EQ(CodeOf("/friend/request/send", "target_player_id=7"), net::ApiErrorCode::TargetFriendLimitError);
  fill(8, &proto::OtherPlayer::set_is_friend_request);
  EXPECT_EQ(CodeOf("/friend/request/send", "target_player_id=7"), net::ApiErrorCode::FriendRequestLimitError);
  database->FindPlayer(7)->Get<proto::PlayerOtherList>().clear_others();
  database->FindPlayer(8)->Get<proto::PlayerOtherList>().clear_others();
  EXPECT_EQ(CodeOf("/friend/request/send", "target_player_id=7"), 0);
}

TEST_F(WorldApi, PowerAssessmentCountsAnimasAndAchievements) {
  LogIn("a");
  Data().mutable_player()->set_achievement_rank(30);
  for (uint32_t id = 1; id <= 4; ++id) (*Data().mutable_anima()->mutable_list())[id].set_put(1);
  std::map<uint32_t, uint32_t> steps;
  const auto detail = Reply<proto::PlayerDetail>("/player/detail/7");
  for (const auto& each : detail.power_assessment_list()) steps[each.power_assessment_type()] = each.step();
  EXPECT_EQ(steps[proto::PowerAssessmentType::Achievement], 10u);
  EXPECT_GE(steps[proto::PowerAssessmentType::Anima], 4u);
}

TEST_F(WorldApi, AchievementRankFollowsChangedTables) {
  LogIn("a");
  Data().mutable_player()->set_achievement_point(1000);
  Data().mutable_player()->set_achievement_rank(2);
  EXPECT_EQ(Reply("/player/load").stored_data().player().achievement_rank(), 11u);
}

TEST_F(WorldApi, JobExperienceFollowsChangedTables) {
  LogIn("a");
  auto& job = Data().mutable_job()->mutable_list()->at(1);
  job.set_level(40);
  job.set_exp(78'000);  // enough in an earlier release
  EXPECT_GT(Reply("/player/load").stored_data().job().list().at(1).exp(), 78'000u);
}

TEST_F(WorldApi, NewJobCanFightThoughTheFirstLineIsEmpty) {
  LogIn("a");
  Data().mutable_job_deck()->mutable_list()->at(1).clear_line1_main_front();
  Reply("/job/add", "job_id=4");
  const auto& decks = Data().job_deck().list();
  const auto added = std::ranges::find(decks, 4u, [](const auto& deck) { return deck.second.job_id(); });
  ASSERT_NE(added, decks.end());
  EXPECT_EQ(added->second.line1_main_front(), 505u) << "the front of the second line";
}

TEST_F(WorldApi, MercenaryListShowsHowOftenTheyWereHired) {
  LogIn("owner");
  Reply("/mercenary/register", "limit=0");
  LogIn("hirer");
  const auto hired = [this] {
    const auto mercenaries = Reply<proto::MercenaryList>("/mercenary/list");
    for (const auto& each : mercenaries.list())
      if (each.id() == 7) return each.hired();
    return uint32_t{99};
  };
  const uint32_t before = hired();
  Reply("/mercenary/hire", "mercenary_id=7&time=12");
  Reply("/mercenary/fire", "mercenary_id=7");
  EXPECT_EQ(hired(), before + 1);
}

TEST_F(WorldApi, BattleRewardsWithoutRoomGoToThePresentBox) {
  constexpr uint32_t kCompanion = 580008;  // a reward group of the season pass
  LogIn("a");
  Data().mutable_player()->set_character_slots(1);
  google::protobuf::RepeatedPtrField<proto::RewardInfo> received;
  const auto pieces = Data().equipment().list().size();
  const int presents = database->FindPlayer(sample::kMira)->Get<proto::PresentBoxList>().list_size();
  api->Edit(sample::kMira, kApiNow,
            [&](Request& request) { EXPECT_EQ(GrantStageRewards(request, {}, kCompanion, &received), 1u); });
  EXPECT_EQ(received.size(), 1);
  EXPECT_EQ(Data().equipment().list().size(), pieces);
  EXPECT_EQ(database->FindPlayer(sample::kMira)->Get<proto::PresentBoxList>().list_size(), presents + 1);
}

TEST_F(WorldApi, AccountMovesToAnotherInstallation) {
  LogIn("old");
  const auto offer = [this](const char* password) {
    return Reply<proto::AuthorizeInheritPassword>("/account/inherit/password",
                                                  std::string("uuid=old&password=") + password)
        .code();
  };
  const auto outdated = "uuid=new&password=first&code=" + offer("first");
  const auto code = offer("second");
  LogIn("new");
  for (const auto& form : {outdated, "uuid=new&password=first&code=" + code, std::string("uuid=new")})
    EXPECT_EQ(Send("/account/inherit", form).status, 400) << form;
  EXPECT_EQ(Send("/account/inherit/password", "uuid=nobody&password=second").status, 400);
  EXPECT_THAT(engine::ReadFile(folder / "saves/player-7.txt").value(),
              Not(testing::AnyOf(testing::HasSubstr(code), testing::HasSubstr("second"))));
  Restart();  // the world may have been restarted since the code was made

  Reply<proto::AccountAuthorize>("/account/inherit", "uuid=new&password=second&code=" + code);
  EXPECT_EQ(Send("/account/inherit", "uuid=thief&password=second&code=" + code).status, 400) << "it works once";
  EXPECT_EQ(Send("/account/inherit/password", "uuid=&password=mine").status, 400) << "the lost account is nobody's";
  Restart();
  LogIn("new");
  EXPECT_EQ(Reply("/player/load").stored_data().player().id(), 7u);
  LogIn("old");  // in the background, where nobody would see a message
  EXPECT_EQ(Reply("/player/load").stored_data().player().id(), 9u) << "a new one";
  EXPECT_EQ(CodeOf("/account/authorize", "uuid=old&reason=initial"), Refusal::kMovedAway);
  EXPECT_EQ(CodeOf("/account/authorize", "uuid=old&reason=initial"), 0) << "it was told";
}

TEST_F(WorldApi, AccountThatMovedBackIsNoNews) {
  LogIn("first");
  std::string owner = "first";
  for (const char* const next : {"second", "first"}) {
    const auto code =
        Reply<proto::AuthorizeInheritPassword>("/account/inherit/password", "uuid=" + owner + "&password=p").code();
    owner = next;
    Reply<proto::AccountAuthorize>("/account/inherit", "uuid=" + owner + "&password=p&code=" + code);
  }
  EXPECT_EQ(CodeOf("/account/authorize", "uuid=first&reason=initial"), 0);
  EXPECT_EQ(CodeOf("/account/authorize", "uuid=second&reason=initial"), Refusal::kMovedAway);
}

TEST_F(WorldApi, MissionGroupOfALaterReleaseIsForPlayersBeforeIt) {
  LogIn("a");
  const struct {
    const char* begun;
    std::vector<uint32_t> then;
  } cases[] = {{"list { key: 2 value { group_id: 2 complete: 1 } }", {2, 4}},
               {"list { key: 2 value { group_id: 2 complete: 1 } } list { key: 3 value { group_id: 3 } }", {2, 3}}};
  for (const auto& [begun, then] : cases) {
    *Data().mutable_important_mission_group() = Record<proto::StoredImportantMissionGroup>(begun);
    Reply("/player/load");
    std::vector<uint32_t> groups;
    for (const auto& [id, group] : Data().important_mission_group().list()) groups.push_back(id);
    EXPECT_THAT(groups, testing::UnorderedElementsAreArray(then));
  }
}

TEST_F(WorldApi, GrantsEquipmentAndJobLevels) {
  LogIn("a");
  const size_t pieces = Data().equipment().list().size();
  for (int i = 0; i < 2; ++i) Reply("/test/grant", "kind=2&id=10003&quantity=2");
  EXPECT_EQ(Data().equipment().list().size(), pieces + 4);
  // Level 33 needs 3,200 points, of which the player has 1,280.
  Reply("/test/grant", "kind=16&id=0&quantity=1919");
  EXPECT_EQ(Data().job().list().at(1).level(), 32u);
  Reply("/test/grant", "kind=16&id=0&quantity=1");
  EXPECT_EQ(Data().job().list().at(1).level(), 33u);
  Reply("/test/grant", "kind=16&id=0&quantity=1000000");
  EXPECT_EQ(Data().job().list().at(1).level(), 50u) << "the highest";
}

TEST_F(WorldApi, AmountsStopAtTheHighestNumber) {
  LogIn("a");
  Data().mutable_currency()->set_red_orb(UINT32_MAX - 5);
  (*Data().mutable_item()->mutable_list())[sample::kWhetstone].set_quantity(UINT32_MAX - 5);
  Reply("/test/grant", "kind=3&id=0&quantity=10");
  Reply("/test/grant", "kind=1&id=5001&quantity=10");
  EXPECT_EQ(Data().currency().red_orb(), UINT32_MAX);
  EXPECT_EQ(Data().currency().total_orb(), UINT32_MAX);
  EXPECT_EQ(Data().item().list().at(sample::kWhetstone).quantity(), UINT32_MAX);
}

TEST_F(WorldApi, HandlersCantSeeTheClientsData) {
  auto& client = app::StoredContext::Instance();
  client.Merge(app::StoredContext::Delta(
      std::make_shared<const proto::StoredData>(Record<proto::StoredData>("player { dodo: 5 }"))));
  const support::ExpectedError logged("Player is out of reach");
  const auto expectNone = [&](Request&) { EXPECT_FALSE(client.Get<puser::Player>()); };
  api->Edit(0, kApiNow, [&](Request& request) {
    api->Edit(0, kApiNow, expectNone);
    expectNone(request);
  });
  EXPECT_EQ(client.Get<puser::Player>()->dodo(), 5u);
}

TEST(StoredDelta, HoldsOnlyWhatChanged) {
  const struct {
    const char *before, *after, *delta;
  } cases[] = {
      {"player { dodo: 1 } vip { rank: 1 }", "player { } vip { rank: 1 }", "player { }"},
      {"item { list { key: 1 value {} } list { key: 2 value {} } list { key: 3 value {} } }",
       "item { list { key: 1 value {} } list { key: 2 value { quantity: 5 } } }",
       "item { add { key: 2 value { quantity: 5 } } del: 3 }"},
      {"achievement_equipment { list { key: 'a' value {} } }", "", "achievement_equipment { del: \"a\" }"},
      {"condition_progress { list { key: 1 value {} } list { key: 4294967297 value {} } }",
       "condition_progress { list { key: 1 value {} } }", "condition_progress { list { key: 1 value { } } }"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(Delta(Record<proto::StoredData>(c.before), Record<proto::StoredData>(c.after)).ShortDebugString(),
              c.delta);
}

// A wait that began while the machine's clock was ahead is as long as any other once the clock is right again.
TEST_F(WorldApi, GuildWaitsEndAfterTheClockWasAhead) {
  constexpr int64_t kDay = 24 * 3600;
  now += 300 * kDay;
  LogIn("leader");
  Reply("/guild/create", "name=Owls&symbol=1&symbol_frame=1&symbol_frame_color=1");
  const uint64_t guildId = Data().guild_info().guild_id();
  auto& owls =
      *std::ranges::find(*database->Shared().Get<pmisc::GuildList>().mutable_list(), guildId, &pmisc::Guild::id);
  for (const auto give : {&pmisc::Guild::set_wood, &pmisc::Guild::set_stone, &pmisc::Guild::set_iron,
                          &pmisc::Guild::set_crystal, &pmisc::Guild::set_star})
    (owls.*give)(1000);
  owls.set_dodo(100'000);
  owls.set_name_changed_at(app::AppDateTime::GetUtcHexText(app::AppDateTime::FromUnixTime(now)));
  api->Edit(0, now, [=](Request& request) { FindGuild(request, guildId)->set_lv(5); });
  const std::string symbol = "symbol=2&symbol_frame=1&symbol_frame_color=1", join = "id=" + std::to_string(guildId);
  Reply("/guild/update/symbol", symbol);
  Reply("/guild/facility/level/up/start", "master_id=1");
  Reply<proto::GvgPracticeInfo>("/gvg/practice/entry", "gvg_id=2");
  LogIn("member");
  Reply<proto::GuildRequestJoinResult>("/guild/join/request", join);
  Reply("/guild/member/leave");

  const auto look = [this] {
    LogIn("member");
    Reply<proto::GuildPenalty>("/guild/penalty");
    LogIn("leader");
    const auto renamedAt = Reply<proto::GuildDetail>("/guild/top").guild().name_changed_at();
    EXPECT_LE(app::AppDateTime::ToUnixTime(app::AppDateTime::ParseDateTime(renamedAt)), now);
    Reply<proto::GvgPracticeInfo>("/gvg/practice/top");
    const auto castle = Reply<proto::GuildFacilityList>("/guild/facility/list").facilities();
    return std::ranges::find(castle, 1u, &pmisc::GuildFacility::master_id)->level();
  };
  now = kApiNow;
  EXPECT_EQ(look(), 1u);
  EXPECT_EQ(CodeOf("/guild/update/symbol", symbol), net::ApiErrorCode::GuildSymbolIntervalError);
  now += kDay + 1;
  EXPECT_EQ(look(), 2u);
  EXPECT_EQ(CodeOf("/guild/update/symbol", symbol), 0);
  EXPECT_EQ(CodeOf("/gvg/practice/entry", "gvg_id=2"), 0);
  LogIn("member");
  EXPECT_EQ(CodeOf("/guild/join/request", join), 0);
}

TEST_F(WorldApi, CastleHasBadgeOnceSkillPointsWait) {
  LogIn("leader");
  Reply<proto::GuildRequestJoinResult>("/guild/join/request", "id=1");
  Reply<proto::GuildFacilityTrainingCompleteResponse>("/guild/facility/training/complete");
  const auto hasBadgeAfter = [this](int64_t hours) {
    now = kApiNow + hours * 3600;
    return Reply<proto::GuildDetail>("/guild/top").facility_badge() != 0;
  };
  EXPECT_FALSE(hasBadgeAfter(2)) << "for one or two points it would always be on";
  EXPECT_TRUE(hasBadgeAfter(12));
}

TEST_F(WorldApi, GuildHistoryKeepsFoundingAndLatestEntries) {
  constexpr uint64_t kOwls = 1, kLatecomers = 18'500'000'010'001;  // founded by the player with the id 185
  using Kind = proto::GuildHistoryIdentityType;
  const auto entriesAfter = [this](uint64_t guildId, int additions, Kind::Enum kind = Kind::Donation) {
    std::vector<proto::GuildHistory> entries;
    api->Edit(0, now, [&](Request& request) {
      for (int i = 0; i < additions; ++i) AddHistory(request, guildId, kind);
      entries = HistoryOf(request, guildId);
    });
    return entries;
  };
  const size_t owls = entriesAfter(kOwls, 1).size();
  EXPECT_EQ(entriesAfter(kLatecomers, 1, Kind::CreateGuild).size(), 1u);
  EXPECT_EQ(entriesAfter(kLatecomers, 250).size(), 251u) << "all of this week";
  now += 8 * 24 * 3600;
  const auto entries = entriesAfter(kLatecomers, 1);
  EXPECT_EQ(entries.size(), 201u);
  EXPECT_EQ(entries.back().master_id(), Kind::CreateGuild);
  EXPECT_EQ(entries.front().id(), entries.back().id() + 251) << "ids aren't used again";
  EXPECT_EQ(entriesAfter(kOwls, 0).size(), owls);
}

}  // namespace
}  // namespace world
