#include "world/party/party_guests.h"

#include <gmock/gmock.h>

#include "support/record.h"
#include "support/sample_ids.h"
#include "world/party/party_rooms.h"

namespace world {
namespace {

constexpr uint64_t kPlayer = sample::kMira, kHost = 59001;  // the bot leads a party, with another bot

struct PartyGuestsTest : testing::Test {
  PartyGuestsTest() {
    rooms.SetPeople({{kPlayer, {.nickname = "Mira"}}, {kHost, {.nickname = "Thessaly"}}, {sample::kJuno, {}}});
    guests.emplace(rooms,
                   Record<proto::PlayerSummaryList>(
                       "players { player_id: 59001 } players { player_id: 59002 } players { player_id: 59108 }"));
  }

  void Ask(const std::string& request) { rooms.Handle(kPlayer, Record<LumoParty::PartyRequest>(request)); }
  void Wait(int seconds) {
    for (const int64_t end = now + 1000 * seconds; now < end;) {
      now += 100;
      rooms.Step(now);
      guests->Step(now);
    }
  }

  int64_t now = 0;
  std::optional<PartyGuests> guests;
  PartyRooms rooms{[this](uint64_t id, const auto& notice) {
                     if (guests && guests->Knows(id)) guests->Hear(id, notice);
                   },
                   [this](uint64_t id, const auto& event) { return guests->BeInvited(id, event.invited().partyid()); }};
};

TEST_F(PartyGuestsTest, BotCanBeInvitedAgainOncePlayersHaveLeft) {
  for (const char* const party : {"first", "second"}) {
    Ask("join_room { room_id: '" + std::string(party) + "' room_property { map { key: 'visibility' value: '2' } } }");
    Ask("invite_room { player_ids: 59108 }");
    Wait(5);
    EXPECT_TRUE(rooms.IsMember(sample::kJuno, party));
    Ask("leave_room: true");
    Wait(10);
  }
}

TEST_F(PartyGuestsTest, BotWaitsForMatchedPlayerWithSlowClient) {
  Ask("auto_matching_start_stage { stage_id: 111002 }");
  Wait(25);
  ASSERT_TRUE(rooms.FindRoom(sample::kJuno));
  const std::string party = rooms.FindRoom(sample::kJuno)->id();
  Ask("join_room { type: Auto room_id: '" + party + "' }");
  EXPECT_TRUE(rooms.IsMember(kPlayer, party));
}

TEST_F(PartyGuestsTest, PartyOfBotsIsOpenAgainAfterItsBattle) {
  const std::string party = std::to_string(kHost), join = "join_room { type: Join room_id: '" + party + "' }";
  Ask(join);
  Wait(5);
  guests->BeginBattle(BattleOf(*rooms.FindRoom(kHost)));
  Ask("leave_room: true");
  Wait(30);
  Ask(join);
  EXPECT_TRUE(rooms.IsMember(kPlayer, party));
}

}  // namespace
}  // namespace world
