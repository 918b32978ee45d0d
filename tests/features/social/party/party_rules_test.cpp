#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "features/social/party/rules/auto_matching.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party/rules/party_room.h"
#include "streaming/party.pb.h"
#include "support/expected_error.h"
#include "support/record.h"
#include "support/sample_ids.h"

namespace social::party {
namespace {

using Values = std::map<std::string, std::string>;

CustomProperty PropertyWith(const Values& values) {
  CustomProperty property;
  property.mutable_map()->insert(values.begin(), values.end());
  return property;
}

Values ChangesOf(const PropertyBase& property) {
  const auto delta = property.GetDeltaCustomProperty();
  return {delta.map().begin(), delta.map().end()};
}

PartyRoom RoomSeenBy(uint64_t playerId) {
  auto room = Record<LumoParty::Room>("id: 'r' leader_player_id: 1 players { id: 1 } players { id: 2 }");
  *room.mutable_property() = PropertyWith({{"uuid", "abc"}, {"approval", "1"}, {"stage_id", "5"}});
  return {room, std::make_shared<PartyPlayer>(playerId, "")};
}

TEST(PartyProperties, InvalidNumbersReadAsDefault) {
  const std::pair<const char*, int32_t> cases[] = {{"8", 8}, {"", 4}, {"x", 4}, {"8x", 4}, {"99999999999", 4}};
  for (const auto& [text, players] : cases) {
    EXPECT_EQ(RoomProperty(PropertyWith({{"max_players", text}})).MaxPlayers(), players) << text;
  }
  EXPECT_EQ(RoomProperty(PropertyWith({{"stage_id", "-1"}})).StageId(), 0u);
}

TEST(PartyProperties, ChangeIsPendingUntilAnnounced) {
  PlayerProperty property(PropertyWith({{"ready", "1"}, {"role", "2"}}));
  property.SetIsReady(false);
  property.SetRole(2);
  property.SetGuildId(5'000'000'000);
  EXPECT_EQ(ChangesOf(property), (Values{{"ready", ""}, {"guild_id", "5000000000"}}));
  property.Update(property.GetDeltaCustomProperty());
  EXPECT_EQ(ChangesOf(property), Values{});
  property.ClearServerProperties();
  EXPECT_EQ(ChangesOf(property), (Values{{"role", "2"}, {"guild_id", "5000000000"}}));
}

TEST(PartyProperties, PlayerWhoLeftLobbyWhileOfflineReportsItAfterReconnecting) {
  PlayerProperty property(PropertyWith({{"in_lobby", "1"}, {"ready", "1"}}));
  property.ClearServerProperties();
  property.Initialize();
  EXPECT_EQ(ChangesOf(property), (Values{{"in_lobby", "0"}, {"playable", "0"}, {"ready", "0"}, {"stage_id", "0"}}));
}

TEST(OfflineParty, PlayerIsAloneAndRequestsReturnFalse) {
  PartyInstance party;
  int lines = 0;
  const engine::LogListener log([&lines](const auto&) { ++lines; });
  EXPECT_FALSE(party.ConnectAndCreateRoomAsync().Get());
  EXPECT_FALSE(party.ConnectUntilSuccess().Get());
  EXPECT_FALSE(party.ApplyRoomAsync("room").Get());
  EXPECT_FALSE(party.AutoMatchingStartAsync(sample::kFirstBattle).Get());
  EXPECT_EQ(party.SearchRooms(0, 0, false, 4).Get()->rooms_size(), 0);
  EXPECT_TRUE(party.TryLeaveAsync().Get());
  EXPECT_EQ(party.PlayerCount(), 1);
  party.Dispose();
  EXPECT_FALSE(party.LeaveRoomAsync().Get());
  EXPECT_EQ(lines, 0);
}

TEST(PartyRoom, LeaderChangesPropertiesButMembersCountBattles) {
  auto leaders = RoomSeenBy(1);
  leaders.SetApproval(false);
  leaders.SetStageId(0);
  EXPECT_THROW(leaders.SetState(4), engine::ArgumentError);
  EXPECT_EQ(ChangesOf(leaders.Property()), (Values{{"approval", "0"}, {"stage_id", ""}}));

  const support::ExpectedError error("one by one. current:1 updated:3");
  auto members = RoomSeenBy(2);
  EXPECT_THROW(members.SetState(4), engine::InvalidOperation);
  members.SetSequence(1);
  members.SetSequence(3);
  EXPECT_EQ(members.BattleId(), "abc.1");
}

TEST(AutoMatching, AnyMatchEndsAllMatching) {
  const struct {
    uint32_t prepared, reported;
    const char* error;
  } cases[] = {{0, 10, nullptr},
               {0, 20, "Stage not found"},
               {20, 20, nullptr},
               {30, 20, "does not match"},
               {10, 10, "already started"}};
  for (const auto& c : cases) {
    std::optional<support::ExpectedError> error;
    if (c.error) error.emplace(c.error);
    AutoMatching matching;
    matching.SetRunning();
    matching.Start(10, 100);
    const auto preparing = matching.Prepare(c.prepared);
    EXPECT_EQ(matching.Success(c.reported), !c.error) << c.prepared << ' ' << c.reported;
    EXPECT_FALSE(matching.IsRunning() || matching.IsExists());
  }
}

}  // namespace
}  // namespace social::party
