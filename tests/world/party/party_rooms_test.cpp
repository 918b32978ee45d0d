// The rules of parties against players with a changed client, which can send anything.

#include "world/party/party_rooms.h"

#include <gmock/gmock.h>

#include "support/record.h"

namespace world {
namespace {

constexpr uint64_t kLeader = 1, kMember = 2, kStranger = 3, kGuildmate = 4;
constexpr uint32_t kRaid = 77;

// A party of two.
struct PartyRoomsTest : testing::Test {
  struct Party {
    Party() {
      rooms.SetPeople(people);
      Ask(kLeader, "join_room { room_id: 'theirs' room_property { map { key: 'raid_id' value: '77' } } }");
      Ask(kMember, "join_room { type: Join room_id: 'theirs' }");
    }

    void Ask(uint64_t playerId, const std::string& request) {
      rooms.Handle(playerId, Record<LumoParty::PartyRequest>(request));
    }
    void Set(const std::string& key, const std::string& value) {
      Ask(kLeader, "change_room_property { map { key: '" + key + "' value: '" + value + "' } }");
    }
    bool LetsIn(uint64_t playerId, const std::string& way) {
      Ask(playerId, way);
      return rooms.IsMember(playerId, "theirs");
    }
    std::string PropertyOf(uint64_t playerId, const std::string& key) {
      for (const auto& player : rooms.FindRoom(playerId)->players())
        if (player.id() == playerId) return player.property().map().at(key);
      return {};
    }

    std::map<uint64_t, PartyStanding> people{{kLeader, {.nickname = "Mira", .guildId = 5, .power = 100}},
                                             {kMember, {.nickname = "Tomas", .guildId = 5, .power = 100}},
                                             {kStranger, {.nickname = "Juno", .guildId = 6, .power = 100}},
                                             {kGuildmate, {.nickname = "Odo", .guildId = 5, .power = 100}}};
    bool areOnline = true;  // players who are invited
    std::string matchedRoom;
    PartyRooms rooms{[this](auto, const auto& notice) {
                       if (notice.has_auto_matching_success()) matchedRoom = notice.auto_matching_success().room_id();
                     },
                     [this](auto&&...) { return areOnline; }};
  };
};

TEST_F(PartyRoomsTest, AllWaysInHaveOneRule) {
  constexpr const char* kWays[] = {"join_room { type: Join room_id: 'theirs' }",
                                   "join_room { type: Accept room_id: 'theirs' }",
                                   "join_room { type: Auto room_id: 'theirs' }",
                                   "join_room { type: Intrude room_id: 'theirs' }",
                                   "join_room { type: Rescue raid_id: 77 }",
                                   "apply_room_request { type: Join room_id: 'theirs' }",
                                   "apply_room_request { type: Accept room_id: 'theirs' }"};
  constexpr const char *kInvite = "invite_room { player_ids: 3 }", *kJoin = kWays[0];
  const auto readIt = [](Party& party) { party.rooms.InviteReaders(kLeader, std::set{kStranger}); };
  const auto memberCallsAll = [](Party& party) { party.rooms.InviteReaders(kMember, std::nullopt); };
  const auto beRemoved = [=](Party& party) {
    party.Ask(kStranger, kJoin);
    party.Ask(kLeader, "kick_room: 3");
  };
  const struct {
    const char* when;
    std::function<void(Party&)> happens;
    bool isOpen;
  } cases[] = {
      {"it is open to all", [](Party&) {}, true},
      {"by invitation", [](Party& party) { party.Set("visibility", "2"); }, false},
      {"invited by a member",
       [=](Party& party) {
         party.Set("visibility", "2");
         party.Ask(kMember, kInvite);
       },
       true},
      {"read of it in the chat",
       [=](Party& party) {
         party.Set("visibility", "2");
         readIt(party);
       },
       true},
      {"read of it before it was closed",
       [=](Party& party) {
         readIt(party);
         party.Set("visibility", "2");
       },
       false},
      {"read of it before more players could see it",
       [=](Party& party) {
         party.Set("visibility", "2");
         readIt(party);
         party.Set("visibility", "1");
       },
       true},
      {"read of it before the leader chose the same again",
       [=](Party& party) {
         party.Set("visibility", "2");
         readIt(party);
         party.Set("visibility", "2");
       },
       false},
      {"read of it before another player led",
       [=](Party& party) {
         party.Set("visibility", "2");
         readIt(party);
         party.Ask(kLeader, "change_leader: 2");
       },
       false},
      {"by invitation, but a member calls everybody",
       [=](Party& party) {
         party.Set("visibility", "2");
         memberCallsAll(party);
       },
       false},
      {"for the leader's guild", [](Party& party) { party.Set("visibility", "1"); }, false},
      {"for the leader's guild, but a member calls everybody",
       [=](Party& party) {
         party.Set("raid_id", "");
         party.Set("visibility", "1");
         memberCallsAll(party);
       },
       false},
      {"for the leader's guild, but a member calls for help at the raid",
       [=](Party& party) {
         party.Set("visibility", "1");
         memberCallsAll(party);
       },
       true},
      {"called to the raid by a member whom the leader then removed",
       [=](Party& party) {
         party.Set("visibility", "1");
         memberCallsAll(party);
         party.Ask(kLeader, "kick_room: 2");
       },
       false},
      {"too weak", [](Party& party) { party.Set("power", "101"); }, false},
      {"removed", beRemoved, false},
      {"removed, then invited by a member",
       [=](Party& party) {
         beRemoved(party);
         party.Ask(kMember, kInvite);
         readIt(party);
       },
       false},
      {"invited by a member whom the leader then removed",
       [=](Party& party) {
         party.Set("visibility", "2");
         party.Ask(kMember, kInvite);
         party.Ask(kLeader, "kick_room: 2");
       },
       false},
      {"invited by a member, then blocked by the leader",
       [=](Party& party) {
         party.Ask(kMember, kInvite);
         party.people.at(kLeader).blocked.insert(kStranger);
         party.rooms.SetPeople(party.people);
       },
       false},
      {"too weak, but invited by a member",
       [=](Party& party) {
         party.Set("power", "101");
         party.Ask(kMember, kInvite);
       },
       false},
      {"too weak, but invited by the leader",
       [=](Party& party) {
         party.Set("power", "101");
         party.Ask(kLeader, kInvite);
       },
       true},
      {"invited by a member while they were offline",
       [=](Party& party) {
         party.Set("visibility", "2");
         party.areOnline = false;
         party.Ask(kMember, kInvite);
       },
       true},
      {"removed, then invited by the leader",
       [=](Party& party) {
         beRemoved(party);
         party.Ask(kLeader, kInvite);
       },
       true},
      {"removed, then invited by the leader while they were offline",
       [=](Party& party) {
         beRemoved(party);
         party.areOnline = false;
         party.Ask(kLeader, kInvite);
         readIt(party);
       },
       true},
      {"blocked by the leader, but invited by a member",
       [=](Party& party) {
         party.people.at(kLeader).blocked.insert(kStranger);
         party.rooms.SetPeople(party.people);
         party.Ask(kMember, kInvite);
       },
       false},
      {"the leader decides", [](Party& party) { party.Set("approval", "1"); }, false},
      {"the leader decides, but a member calls everybody",
       [=](Party& party) {
         party.Set("approval", "1");
         memberCallsAll(party);
       },
       false},
      {"matched with others", [](Party& party) { party.Set("auto_match", "2"); }, false},
      {"invited, then matched with others",
       [=](Party& party) {
         party.Ask(kLeader, kInvite);
         party.Set("auto_match", "2");
       },
       false},
  };
  for (const auto& c : cases) {
    for (const char* const way : kWays) {
      Party party;
      c.happens(party);
      EXPECT_EQ(party.LetsIn(kStranger, way), c.isOpen) << c.when << ": " << way;
    }
  }
}

TEST_F(PartyRoomsTest, MatchingKeepsTheLeadersConditions) {
  for (const bool isStrong : {false, true}) {
    Party party;
    party.Set("power", isStrong ? "100" : "101");
    for (const uint64_t id : {kLeader, kStranger}) {
      party.Ask(id, "auto_matching_start { }");
      party.Ask(id, "auto_matching_start_stage { stage_id: 5 }");
    }
    EXPECT_EQ(party.LetsIn(kStranger, "join_room { type: Auto room_id: 'theirs' }"), isStrong);
  }
}

TEST_F(PartyRoomsTest, EveryPartyHasAName) {
  Party party;
  party.Ask(kStranger, "auto_matching_start { }");
  party.Ask(kStranger, "auto_matching_start_stage { stage_id: 5 }");
  party.rooms.Step(PartyRooms::kMatchingTimeoutMs);
  ASSERT_FALSE(party.matchedRoom.empty());
  party.Ask(kStranger, "join_room { type: Auto room_id: '" + party.matchedRoom + "' }");
  party.Ask(kGuildmate, "join_room { type: Rescue raid_id: 5 }");
  for (const auto& [id, name] : {std::pair(kLeader, "Mira's"), {kStranger, "Juno's"}, {kGuildmate, "Odo's"}})
    EXPECT_EQ(PropertyOf(*party.rooms.FindRoom(id)).Name(), name);
}

TEST_F(PartyRoomsTest, HelpersOfDifferentGuildsMeet) {
  Party party;
  party.Set("visibility", "1");
  const std::string help =
      "join_room { type: Rescue raid_id: 77 room_property { map { key: 'visibility' value: '1' } "
      "map { key: 'raid_id' value: '77' } map { key: 'leader_hope' value: '1' } } }";
  party.people[5] = {.nickname = "Corin", .guildId = 7};
  party.people[6] = {.nickname = "Hale", .guildId = 8};
  party.rooms.SetPeople(party.people);
  EXPECT_FALSE(party.LetsIn(kStranger, help)) << "nobody has called for help";
  party.Ask(5, help);
  EXPECT_EQ(party.rooms.FindRoom(5), party.rooms.FindRoom(kStranger));

  party.rooms.Disconnected(kStranger);
  party.Ask(5, "raise_event { code: 3 }");  // takes the lead
  party.Ask(5, "kick_room: 3");
  party.Ask(6, help);
  EXPECT_EQ(party.rooms.FindRoom(6), party.rooms.FindRoom(5)) << "the call is still open without its first helper";
}

TEST_F(PartyRoomsTest, RecordsDecideGuildAndStrength) {
  Party party;
  const std::string claims =
      "player_property { map { key: 'guild_id' value: '5' } map { key: 'power' value: '9999' } }";
  party.Ask(kStranger,
            "join_room { type: Create room_id: 'trap' " + claims +
                " room_property { map { key: 'visibility' value: '1' } map { key: 'guild_id' value: '5' } } }");
  const auto found = [&] {
    LumoParty::PartySearchRequest search;
    search.set_is_guild_member_only(true);
    return party.rooms.Search(kGuildmate, search).rooms_size();
  };
  EXPECT_EQ(found(), 0) << "it isn't their guild's";
  EXPECT_EQ(party.PropertyOf(kStranger, "power"), "100");
  party.Ask(kStranger,
            "change_player_property { map { key: 'guild_id' value: '5' } map { key: 'power' value: '9999' } }");
  EXPECT_EQ(party.PropertyOf(kStranger, "power"), "100");
  EXPECT_EQ(found(), 0);

  party.people[kStranger] = {.nickname = "Juno", .guildId = 5, .power = 120};
  party.rooms.SetPeople(party.people);
  EXPECT_EQ(party.PropertyOf(kStranger, "power"), "120");
  EXPECT_EQ(found(), 1);
}

TEST_F(PartyRoomsTest, OnlyTheLeaderSeeksMorePlayers) {
  Party party;
  const auto seek = [&](uint64_t playerId) {
    party.Ask(playerId, "auto_matching_start { }");
    party.Ask(playerId, "auto_matching_start_stage { stage_id: 5 }");
  };
  seek(kStranger);
  party.Ask(kStranger, "join_room { type: Join room_id: 'theirs' }");
  ASSERT_TRUE(party.rooms.IsMember(kStranger, "theirs"));
  EXPECT_FALSE(party.rooms.IsSeeking(kStranger)) << "begun before they joined";
  seek(kMember);
  EXPECT_FALSE(party.rooms.IsSeeking(kMember));
  seek(kLeader);
  EXPECT_TRUE(party.rooms.IsSeeking(kLeader));
}

TEST_F(PartyRoomsTest, MemberLeadsOnlyIfItIsOffered) {
  for (const bool isOffered : {false, true}) {
    Party party;
    party.Set("leader_hope", isOffered ? "1" : "0");
    party.rooms.Disconnected(kLeader);
    party.Ask(kMember, "raise_event { code: 3 }");
    EXPECT_EQ(party.rooms.FindRoom(kMember)->leader_player_id(), isOffered ? kMember : kLeader);
  }
}

}  // namespace
}  // namespace world
