#include <gtest/gtest.h>

#include <sstream>

#include "features/social/lobby/rules/lobby_dungeon.h"
#include "features/social/lobby/rules/lobby_members.h"
#include "features/social/lobby/rules/lobby_room.h"
#include "features/social/party/rules/party_room.h"
#include "proto/enum_battle.pb.h"
#include "streaming/party.pb.h"

namespace social {
namespace {

using enum ErrorMemberCount;
using proto::ContentsType;
using Result = LobbyDungeon::Result;

TEST(LobbyDungeon, ChecksNumberOfMembers) {
  const struct {
    ContentsType::Enum type;
    int count, maxPlayers;
    ErrorMemberCount expected;
  } cases[] = {{ContentsType::Story, 1, 4, None},       {ContentsType::Story, 4, 4, None},
               {ContentsType::Abyss, 5, 4, Over},       {ContentsType::Story, 2, 8, MaxPlayer},
               {ContentsType::BattleField, 1, 4, Less}, {ContentsType::BattleField, 2, 4, None},
               {ContentsType::RiskDungeon, 1, 4, Less}, {ContentsType::Gods2, 4, 4, MaxPlayer},
               {ContentsType::Gods2, 8, 8, None}};
  for (const auto& each : cases) {
    EXPECT_EQ(LobbyDungeon::ValidateMemberCount(each.type, each.count, each.maxPlayers), each.expected)
        << each.type << ": " << each.count << '/' << each.maxPlayers;
  }
}

TEST(LobbyDungeon, MembersWithoutTriesCanHelpInSomeContents) {
  constexpr auto kNoTry = Result::AllChallengeRightsLackFailure;
  EXPECT_TRUE(LobbyDungeon::Validate(ContentsType::King, kNoTry, false));
  EXPECT_FALSE(LobbyDungeon::Validate(ContentsType::King, kNoTry, true));
  EXPECT_FALSE(LobbyDungeon::Validate(ContentsType::BattleField, kNoTry, false));
  EXPECT_FALSE(LobbyDungeon::Validate(ContentsType::King, Result::LockedFailure, false));
  EXPECT_TRUE(LobbyDungeon::Validate(ContentsType::BattleField, Result::Success, true));
}

TEST(LobbyMembers, MustBePresentAndOnLeadersStage) {
  const struct {
    const char *first, *second;
    bool isAllInLobby, isAllPlayable;
  } cases[] = {{"in_lobby 1 playable 1 stage_id 5", "in_lobby 1 playable 1 stage_id 5", true, true},
               {"in_lobby 1 playable 1 stage_id 5", "in_lobby 1 playable 1 stage_id 4", true, false},
               {"in_lobby 1 playable 1 stage_id 5", "in_lobby 1 stage_id 5", true, false},
               {"in_lobby 1 playable 1 stage_id 5", "playable 1 stage_id 5", false, false}};
  for (const auto& each : cases) {
    LumoParty::Room room;
    room.set_id("room");
    (*room.mutable_property()->mutable_map())["stage_id"] = "5";
    for (const char* const text : {each.first, each.second}) {
      auto& member = *room.add_players();
      member.set_id(static_cast<uint64_t>(room.players_size()));
      std::istringstream words(text);
      for (std::string key, value; words >> key >> value;) (*member.mutable_property()->mutable_map())[key] = value;
    }
    const party::PartyRoom party(room, std::make_shared<party::PartyPlayer>(room.players(0)));
    EXPECT_EQ(IsAllInLobby(party), each.isAllInLobby) << each.second;
    EXPECT_EQ(IsAllPlayable(party), each.isAllPlayable) << each.second;
  }
}

TEST(LobbyRoom, HoldsPlayerWhileOthersNeedThem) {
  using party::RoomProperty;
  const struct {
    int32_t state;
    bool isMatched, isLeaderOnline, isLeaderInLobby, isHeld;
  } cases[] = {
      {RoomProperty::StateNone, false, true, true, false},   {RoomProperty::StateReady, false, true, true, true},
      {RoomProperty::StateReady, false, false, true, false}, {RoomProperty::StateReady, false, true, false, false},
      {RoomProperty::StateNone, true, true, true, true},     {RoomProperty::StateReady, true, false, true, false}};
  for (const auto& each : cases) {
    const LobbyRoom room{
        .isInRoom = true,
        .isMatched = each.isMatched,
        .state = each.state,
        .members = {{.id = 1, .isLeader = true, .isOnline = each.isLeaderOnline, .isInLobby = each.isLeaderInLobby}}};
    EXPECT_EQ(room.HoldsPlayer(), each.isHeld) << each.state << each.isLeaderOnline << each.isLeaderInLobby;
  }
}

}  // namespace
}  // namespace social
