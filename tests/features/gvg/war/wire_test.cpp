#include "engine/loop/frame_loop.h"
#include "engine/text/base64.h"
#include "features/gvg/war/rules/map/map_reader.h"
#include "features/gvg/war/rules/map/spatial_a_star.h"
#include "features/gvg/war/rules/server/server_settings.h"
#include "features/gvg/war/war_test.h"
#include "proto/gvg.pb.h"
#include "world/war/sample_map.h"

namespace gvg {
namespace {

using namespace std::string_literals;

TEST(WarWire, FramesHaveExpectedSizes) {
  const RoomName room{std::string(32, 'r')};
  const std::pair<std::string, size_t> cases[] = {
      {ToFrame(to_server::SetId{}), 13},
      {ToFrame(to_server::VirtualStick{}), 10},
      {ToFrame(to_server::Construction{}), 13},
      {ToFrame(to_server::MapPin{}), 14},
      {ToFrame(to_server::SyncAll{}), 1},
      {ToFrame(RoomJoinOp{.playerSpec = support::WarSpec(1)}), 93},
      {ToFrame(from_server::SetId{}), 21},
      {ToFrame(from_server::Respawn{}), 25},
      {ToFrame(from_server::PlayerBattleStart{.room = room}), 77},
      {ToFrame(from_server::FacilityBattleStart{.room = room}), 53},
      {ToFrame(from_server::BeastBattleStart{.room = room}), 45},
      {ToFrame(from_server::BattleLeave{}), 37},
      {ToFrame(from_server::Construction{.ok = true}), 30},
      {ToFrame(from_server::Construction{}), 6},
      {ToFrame(from_server::SyncMaterial{}), 49},
      {ToFrame(from_server::CmdDisconnected{}), 13},
      {ToBytes(PlayerSpec{}), 40},
      {ToBytes(GuildInfo{.name = "Lamps"}), 91},
  };
  for (const auto& [bytes, size] : cases) EXPECT_EQ(bytes.size(), size) << "command " << int(bytes[0]);
  EXPECT_EQ(ToFrame(from_server::Dash{0x1234, true, 1}), "\x20\x34\x12\0\0\1\0\0\x80\x3f"s);
}

TEST(WarWire, BattleInfoSkipsUnknownTagsAndRejectsTruncation) {
  const auto head = ToBytes(7, eTeam::Blue, 1, 2);
  const auto info = FromBytes<BattleInfoRecord>(head + "\x09\x02\x05\0\0\0"s);
  EXPECT_EQ(std::tuple(info.battleId, info.monsterHp, info.facilityHp), std::tuple(7, 0, 5));
  EXPECT_THROW(FromBytes<BattleInfoRecord>(head + "\x01\x05"), engine::FormatError);
}

TEST(WarWire, RejectsInvalidCountsAndTexts) {
  for (const int32_t count : {-1, 5, INT32_MAX}) {
    EXPECT_THROW(FromBytes<std::string>(ToBytes(count) + "abcd"), engine::FormatError);
    EXPECT_THROW(FromBytes<from_server::PopMonster>(ToBytes(count) + "abcd"), engine::FormatError);
  }
  EXPECT_EQ(FromBytes<TrailingText>("a\xff").text, "a\uFFFD");
  EXPECT_EQ(FromBytes<ShortText>(ToBytes(ShortText{std::string(254, 'a') + "木"})).text, std::string(254, 'a'));
  EXPECT_THROW(ToBytes(RoomName{"short"}), engine::ArgumentError);
}

TEST(WarWire, JoinMessageMayHaveDebugTail) {
  RoomJoinOp join{.roomId = 3, .guildId = 4, .playerSpec = support::WarSpec(5), .store = "store"};
  const auto read = FromBytes<RoomJoinOp>(ToBytes(join));
  EXPECT_EQ(read.playerSpec, join.playerSpec);
  EXPECT_FALSE(read.freeDebug);
  join.freeDebug = {.team = eTeam::Blue, .startBattleDate = {"today"}};
  EXPECT_EQ(FromBytes<RoomJoinOp>(ToBytes(join)).freeDebug->startBattleDate.text, "today");
}

TEST(MapReader, StoresOnlyCompleteMaps) {
  const auto store = [](const std::string& data) {
    proto::GvgBattleMapData reply;
    reply.set_map_id(99);
    reply.set_data(data);
    MapReader::Store(reply);
  };
  const auto packed = [](const std::vector<std::string>& entries) { return engine::EncodeBase64(world::Zip(entries)); };
  for (const auto& data :
       {"no base64!"s, engine::EncodeBase64("no archive"), packed({"short"}), packed({std::string(1 << 22, 0)})}) {
    EXPECT_THROW(store(data), engine::FormatError);
  }
  EXPECT_FALSE(MapReader::GetMapData(99));

  store(packed({std::string(3000, 5), std::string(87000, 6)}));
  EXPECT_EQ(MapReader::GetMapData(99)->at(2999), 5);
  EXPECT_EQ(MapReader::GetMapData(99)->at(3000), 6);
  MapReader::Maps().erase(99);
}

TEST(SpatialAStar, BreaksTiesLikeServer) {
  using Route = std::vector<SpatialAStar::Cell>;
  SpatialAStar grid(3, 3);
  const auto search = [&](SpatialAStar::Cell start, SpatialAStar::Cell goal) {
    const auto route = grid.Search(start, goal);
    return Route(route.begin(), route.end());
  };
  EXPECT_EQ(search({0, 0}, {2, 2}), (Route{{0, 0}, {1, 1}, {2, 2}}));

  grid.ReplaceNode({1, 1}, false);
  EXPECT_EQ(search({0, 1}, {2, 1}), (Route{{0, 1}, {1, 0}, {2, 1}})) << "of two equal routes, the one queued first";
  EXPECT_EQ(search({1, 1}, {1, 1}), (Route{{1, 1}}));
  EXPECT_EQ(search({0, 0}, {1, 1}), Route{});

  grid.ReplaceNode({1, 0}, false);
  grid.ReplaceNode({1, 2}, false);
  EXPECT_EQ(search({0, 0}, {2, 0}), Route{});
  EXPECT_THROW(search({0, 0}, {3, 0}), engine::ArgumentOutOfRange);
}

TEST(SpatialAStar, ImprovedNodeKeepsPlaceInHeap) {
  using Route = std::vector<SpatialAStar::Cell>;
  SpatialAStar grid(6, 4);
  for (const auto wall : Route{{4, 0}, {0, 1}, {2, 1}, {1, 2}, {3, 2}}) grid.ReplaceNode(wall, false);
  const auto route = grid.Search({0, 0}, {5, 3});
  // A heap that moved improved nodes up would return a route along the top row.
  EXPECT_EQ(Route(route.begin(), route.end()), (Route{{0, 0}, {1, 1}, {2, 2}, {3, 3}, {4, 3}, {5, 3}}));
}

TEST(GvgDateTime, FollowsServerOnceSynchronised) {
  engine::FrameLoop loop;
  GvgDateTime::SyncServerTimeFromUnix(1'600'000'000);
  for (int i = 0; i < 25; ++i) loop.Step(0.1);
  EXPECT_EQ(GvgDateTime::Now(), GvgDateTime::ParseDateTime("5F5E1000").AddSeconds(2.5));
  EXPECT_EQ(GvgDateTime::ToUnixTime(), 1'600'000'002);
  EXPECT_THROW(GvgDateTime::ParseDateTime("zz"), engine::FormatError);
}

TEST(ServerSettings, ReadsOneEnvironment) {
  const auto json = R"({ "dev": { "Name": "a", "APIUrl": "b", "TimeZone": 9, "LogPath": "c", "ActionLogPath": "d",
                                  "ActionLogWroldName": "e" }, "live": { "Name": "x" } })";
  EXPECT_EQ(ServerSettings::Parse(json, "dev").timeZone, "9");
  EXPECT_THROW(ServerSettings::Parse(json, "live"), engine::KeyNotFound);
  EXPECT_THROW(ServerSettings::Parse("{", "dev"), engine::FormatError);
}

}  // namespace
}  // namespace gvg
