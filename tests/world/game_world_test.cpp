#include "world/game_world.h"

#include <gmock/gmock.h>
#include <netinet/in.h>
#include <unistd.h>

#include <atomic>
#include <set>
#include <thread>

#include "app/build_information/build_information.h"
#include "app/bytes/md5.h"
#include "engine/checked.h"
#include "engine/errors.h"
#include "engine/graphics/image_file.h"
#include "engine/io/asset_bundle.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/net/http_request.h"
#include "engine/sound/cue_sheet.h"
#include "engine/sound/movie_file.h"
#include "net/chat/chat_category.h"
#include "net/errors/proto_error.h"
#include "pcommon/common.pb.h"
#include "pmisc/raid.pb.h"
#include "proto/account.pb.h"
#include "proto/social.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/record.h"
#include "support/expected_error.h"
#include "support/no_free_files.h"
#include "support/real_time.h"
#include "support/sample_ids.h"
#include "support/temporary_folder.h"
#include "world/arena/arena_league.h"
#include "world/chat/chat_host.h"
#include "world/referee/battles.h"
#include "world/referee/raids.h"
#include "world/request.h"

namespace world {
namespace {

struct World : testing::Test {
  engine::FrameLoop loop;
  GameWorld world{{}};

  std::string Get(const std::string& path, int status = 200, engine::HttpHeaders* headers = nullptr) {
    engine::HttpRequest request(world.Address() + path);
    request.Send();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return request.IsDone(); }));
    EXPECT_EQ(request.Status(), status);
    if (headers) *headers = request.ReplyHeaders();
    return *request.Body();
  }
};

TEST_F(World, ChangeAnswersReplacesAReply) {
  world.ChangeAnswers("/etc", [](const loopback::HttpCall& call) -> std::optional<loopback::HttpAnswer> {
    if (call.number != 2) return std::nullopt;
    return GameWorld::Refuses("level: 2 msg: 'closed for the night'");
  });
  EXPECT_FALSE(schema::Decode<proto::Etc>(Get("/etc"))->host().realtime().empty());
  EXPECT_EQ(schema::Decode<pcommon::Error>(Get("/etc", 400))->msg(), "closed for the night");
  Get("/etc");
}

// An older build may have saved players and raids of a guild that was disbanded.
TEST(SavedWorld, ForgetsGuildsThatAreGone) {
  constexpr uint64_t kGone = 99;
  const support::TemporaryFolder folder;
  {
    GameWorld before({.saves = folder / "saves"});
    before.AddPlayer(sample::kMira);
    before.Edit(sample::kMira, [](Request& request) {
      request.Data().mutable_guild_info()->set_guild_id(kGone);
      auto& dungeon = *request.Shared<pmisc::GuildDungeonList>().add_list();
      dungeon.set_guild_id(kGone);
      dungeon.set_raid_id(OpenRaid(request, sample::kGuildDungeonStage));
      auto& beast = *request.Shared<pmisc::HolybeastRaidList>().add_list();
      beast.set_guild_id(kGone);
      beast.set_raid_id(OpenRaid(request, sample::kGuildDungeonStage));
    });
  }
  GameWorld world({.saves = folder / "saves"});
  EXPECT_EQ(world.Player(sample::kMira).Get<proto::StoredData>().guild_info().guild_id(), 0u);
  EXPECT_TRUE(world.Shared().Get<pmisc::HolybeastRaidList>().list().empty());
  world.Edit(sample::kMira, [](Request& request) { EXPECT_EQ(FindOpenRaid(request, sample::kGuildDungeonStage), 0u); });
}

TEST(SavedWorld, EscapedRaidIsInTheHistory) {
  const support::TemporaryFolder folder;
  {
    GameWorld before({.saves = folder / "saves"});
    before.AddPlayer(sample::kMira);
    before.Edit(sample::kMira, [&before](Request& request) {
      Raid& raid = *engine::Checked(before.Battles().FindRaid(request, OpenRaid(request, sample::kRaidStage)));
      raid.attackers[7] = {"Mira", 1};
      raid.Save(request);
      CloseRaid(request, raid.id);
    });
  }
  GameWorld world({.saves = folder / "saves"});
  world.Step(0);
  EXPECT_EQ(world.Player(sample::kMira).Get<proto::RaidHistoryResponse>().list_size(), 1);
}

TEST(SavedWorld, RaidSurvivesChangedMasterData) {
  const support::ExpectedError error("there is no such row of ");
  const support::TemporaryFolder folder;
  uint32_t raidId = 0;
  {
    GameWorld before({.saves = folder / "saves"});
    before.Edit(0, [&](Request& request) {
      auto& saved = request.Shared<pmisc::GuildDungeonMemberList>();
      const auto save = [&](uint32_t id, uint32_t stageId) {
        auto& boss = *saved.add_list();
        boss.set_raid_id(id);
        boss.set_stage_id(stageId);
        boss.set_total_damage(2'000'000'000);
      };
      save(1, 99);
      save(raidId = OpenRaid(request, sample::kRaidStage), sample::kRaidStage);
    });
  }
  GameWorld world({.saves = folder / "saves"});
  world.Step(0);
  EXPECT_EQ(world.Battles().RaidStats(sample::kMira, raidId).bossHp, 1);
}

// The client sets its clock by each reply, also by a refusal.
TEST_F(World, MaintenanceNoticeHasTheWorldsTime) {
  constexpr int64_t kNextYear = 1'900'000'000;
  world.SetUnixNow(kNextYear);
  world.SetMaintenance(true);
  engine::HttpHeaders headers;
  Get("/etc", 400, &headers);
  EXPECT_GE(std::stoll(headers["X-Kelpa-Date"]), kNextYear);
}

// Also to clients of the first release, which called itself 0.0.0.
TEST_F(World, ClientOfAnotherVersionIsToldSo) {
  const auto& own = app::BuildInformation::Instance().version;
  for (const std::string version : {"0.0.0", "99.0.0"}) {
    const engine::LogCapture log;
    engine::HttpRequest request(world.Address() + "/etc");
    request.SetHeader("X-Kelpa-App-Version", version);
    request.Send();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return request.IsDone(); }));
    ASSERT_EQ(request.Status(), 400);
    const auto error = schema::Decode<pcommon::Error>(*request.Body());
    EXPECT_EQ(error->level(), static_cast<int64_t>(net::ProtoError::Level::Maintenance));
    EXPECT_THAT(error->msg(), testing::AllOf(testing::HasSubstr(own), testing::HasSubstr(version)));
    EXPECT_TRUE(log.Contains(version));
  }
}

TEST_F(World, FailingServiceIsLoggedOnceAMinute) {
  const support::ExpectedError error("soon");
  auto& run = *world.AddPlayer(sample::kMira).Get<proto::StoredData>().mutable_background_battle();
  run.set_status("open");
  run.set_started_at("soon");
  for (int seconds = 0; seconds < 90; ++seconds) world.Step(1000 * seconds);
  EXPECT_EQ(error.Count(), 2);
}

TEST_F(World, ArenaRankingChangesWithTheSeason) {
  world.AddPlayer(sample::kMira);
  const auto order = [this](uint32_t season) {
    std::vector<std::string> names;
    world.Edit(sample::kMira, [&](Request& request) {
      for (const auto& each : RankContestants(request, season)) names.push_back(each.player.nickname());
    });
    return names;
  };
  EXPECT_EQ(order(60), order(60));
  EXPECT_NE(order(60), order(61));
}

TEST_F(World, AcceptsConnectionsAfterRunningOutOfSockets) {
  support::ConnectWithoutFreeFiles(
      static_cast<uint16_t>(std::stoi(world.Address().substr(world.Address().rfind(':') + 1))));
  Get("/etc");
}

TEST(SavedWorld, RemembersUnreadMessages) {
  constexpr uint64_t kAbsent = 8;
  const support::TemporaryFolder folder;
  {
    GameWorld before({.saves = folder / "saves"});
    for (const uint64_t id : {sample::kMira, kAbsent}) before.AddPlayer(id);
    before.Chat().Say(sample::kMira, "dm_7_8", "Are you there?");
  }
  GameWorld world({.saves = folder / "saves"});
  EXPECT_EQ(world.Shared().Get<proto::ChatMessageListResponse>().messages().rbegin()->message().message(),
            "Are you there?");
  EXPECT_EQ(world.Player(kAbsent).Get<proto::StoredData>().chat_unread_categories().list_size(), 1);
}

TEST(SavedWorld, HasTheAnswersThatBotsOwed) {
  constexpr uint64_t kThessaly = 59001;
  const support::TemporaryFolder folder;
  {
    GameWorld before({.saves = folder / "saves"});
    before.AddPlayer(sample::kMira);
    before.Chat().Say(sample::kMira, net::DirectChannel(sample::kMira, kThessaly), "Are you there?");
    before.Finish();
  }
  GameWorld world({.saves = folder / "saves"});
  const auto& posts = world.Shared().Get<proto::ChatMessageListResponse>().messages();
  EXPECT_EQ(posts.rbegin()->message().uid(), kThessaly);
}

// Earlier releases gave the seasoned player's chats to newcomers, too. Some have deleted the conversation since.
TEST(SavedWorld, NewcomerHasOnlyTheirOwnChats) {
  const std::string conversation = net::DirectChannel(sample::kMira, 59001), owls = net::GroupChannel(1);
  for (const bool hasWritten : {false, true}) {
    GameWorld world({});
    world.AddPlayer(sample::kMira);
    if (hasWritten)
      for (const auto& channel : {conversation, owls}) world.Chat().Say(sample::kMira, channel, "Who are you?");
    else
      world.Shared().Get<proto::ChatActivityRequest>().clear_list();
    world.StartWithoutPlayers();

    std::vector<std::string> posts;
    for (const auto& post : world.Shared().Get<proto::ChatMessageListResponse>().messages())
      if (post.message().channel() == conversation) posts.push_back(post.message().message());
    EXPECT_EQ(posts, std::vector<std::string>(hasWritten ? 1 : 0, "Who are you?"));
    const auto isOwl = [](const auto& place) { return place.chat_group_id() == 1 && place.uid() == sample::kMira; };
    EXPECT_EQ(std::ranges::any_of(world.Shared().Get<zuzoderaz::ChatGroupMemberList>().list(), isOwl), hasWritten);
  }
}

// A save takes long: it writes everything that the players share.
TEST(SavedWorld, BurstOfPostsIsSavedAtOnce) {
  const support::TemporaryFolder folder;
  GameWorld world({.saves = folder / "saves"});
  world.AddPlayer(sample::kMira);
  std::set<std::filesystem::file_time_type> saves;
  for (int i = 0; i < 100; ++i) {
    world.Chat().Say(sample::kMira, "world_1", "Hello!");
    world.Step(i);
    saves.insert(std::filesystem::last_write_time(folder / "saves/shared.txt"));
  }
  EXPECT_LE(saves.size(), 2u);
}

TEST(SavedWorld, CantBeOpenedTwice) {
  const support::TemporaryFolder folder;
  std::optional<GameWorld> first(std::in_place, GameWorld::Settings{.saves = folder / "saves"});
  try {
    GameWorld second({.saves = folder / "saves"});
    ADD_FAILURE();
  } catch (const engine::Error& error) {
    EXPECT_NE(std::string(error.what()).find("--join " + first->Address()), std::string::npos) << error.what();
  }
  first.reset();
  GameWorld next({.saves = folder / "saves"});
}

size_t CountEntries(const char* folder) {
  return static_cast<size_t>(std::distance(std::filesystem::directory_iterator(folder), {}));
}

// Sends a request on a new connection. Returns whether it succeeded.
bool PostAndHangUp(uint16_t port) {
  const int line = ::socket(AF_INET, SOCK_STREAM, 0);
  const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  constexpr std::string_view kRequest =
      "POST /actionlog/common/send HTTP/1.1\r\nHost: localhost\r\nContent-Length: 0\r\n\r\n";
  std::string status(12, ' ');
  if (::connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
      ::write(line, kRequest.data(), kRequest.size()) > 0)
    ::recv(line, status.data(), status.size(), MSG_WAITALL);
  ::close(line);
  return status == "HTTP/1.1 200";
}

TEST_F(World, ReleasesThreadsAndSocketsOfRequests) {
  constexpr int kClients = 20, kRequestsEach = 500;
  const auto port = static_cast<uint16_t>(std::stoi(world.Address().substr(world.Address().rfind(':') + 1)));
  const size_t threads = CountEntries("/proc/self/task"), files = CountEntries("/proc/self/fd");
  std::atomic<int> sent = 0, answered = 0;
  std::vector<std::jthread> clients;
  for (int i = 0; i < kClients; ++i) {
    clients.emplace_back([&] {
      for (int request = 0; request < kRequestsEach; ++request, ++sent) answered += PostAndHangUp(port);
    });
  }
  for (; sent < kClients * kRequestsEach; std::this_thread::sleep_for(std::chrono::microseconds(100))) world.Step(0);
  clients.clear();
  EXPECT_EQ(answered, kClients * kRequestsEach);
  // The last connections are only released with the next one.
  EXPECT_LT(CountEntries("/proc/self/task"), threads + 5 * kClients);
  EXPECT_LT(CountEntries("/proc/self/fd"), files + 5 * kClients);
}

TEST_F(World, HasAFileForEveryListedResource) {
  engine::HttpHeaders headers;
  const auto list = schema::Decode<pcommon::Resources>(Get("/resource/list/android?rev=1", 200, &headers));
  EXPECT_EQ(headers["X-Kelpa-App-Resource-Cnt"], std::to_string(list->resource().size()));
  for (const uint32_t known : {740001006u /* written */, 950000064u /* the shop */, 740510001u /* named by a table */})
    EXPECT_TRUE(list->resource().contains(known)) << known;
  for (const auto& [id, info] : list->resource()) {
    const bool isShared = id >= 980000000;  // movies and sounds
    const auto content = Get((isShared ? "/resources/share/" : "/resources/android/") + info.hash());
    EXPECT_EQ(content.size(), info.size()) << id;
    EXPECT_EQ(app::Md5().Add(content).Digest(), info.hash()) << id;
    if (id >= 990000000)
      EXPECT_FALSE(engine::CueSheet::Parse(content).cues.empty()) << id;
    else if (isShared)
      EXPECT_NO_THROW(engine::MovieFile::Parse(content)) << id;
    else if (const auto bundle = engine::AssetBundle::Open(content)) {
      for (const auto& asset : bundle->LoadAll())
        if (asset->path.ends_with(".svg")) EXPECT_NO_THROW(engine::ReadTexture("drawing", asset->content)) << id;
      bundle->Unload();
    } else {
      ADD_FAILURE() << id;
    }
  }
}

}  // namespace
}  // namespace world
