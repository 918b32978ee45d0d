#include "features/character/stats/stats_test.h"
#include "features/social/profiles/player_achievement_dialog.h"
#include "features/social/profiles/rules/profile_equipment.h"
#include "features/social/profiles/rules/social_status.h"
#include "proto/battle_player.pb.h"
#include "proto/player.pb.h"
#include "support/player_data.h"

namespace social {
namespace {

class Profiles : public support::PlayerDataTest {};

using RecordedProfile = character::StatsTest;

TEST_F(RecordedProfile, KeepsTheFavouritesThatTheBattleLacks) {
  auto detail = Record<proto::PlayerDetail>(R"(
    player { favorite_equipment_id_1: 1 favorite_equipment_id_2: 2 favorite_equipment_id_3: 404 }
    equipments { id: 1 level: 90 } equipments { id: 2 level: 90 } equipments { id: 3 level: 90 }
    current_job_deck { line1_main_front: 3 } power: 9000)");
  ShowAsRecorded(detail, Record<proto::BattlePlayer>(R"(
    player_summary { job_id: 1 job_level: 1 }
    equipment { key: 1 value { id: 1 equipment_id: 10 level: 10 } } job_deck { line1_main_front: 1 })"));
  ASSERT_EQ(detail.equipments_size(), 2);
  EXPECT_EQ(detail.equipments(0).level(), 10);
  EXPECT_EQ(detail.equipments(1).id(), 2);
  EXPECT_EQ(detail.current_job_deck().line1_main_front(), 1);
  EXPECT_LT(detail.power(), 9000);
}

TEST_F(Profiles, BlockingTakesBackARequestButNoFriendship) {
  const struct {
    std::string flags;
    FriendState before, after;
  } cases[] = {{"", FriendState::None, FriendState::None},
               {"is_friend_request: 1", FriendState::Request, FriendState::None},
               {"is_friend_request: 1 is_friend_approval: 1", FriendState::Approval, FriendState::Approval},
               {"is_friend: 1 is_friend_approval: 1", FriendState::Friend, FriendState::Friend}};
  for (const auto& c : cases) {
    auto detail = Record<proto::PlayerDetail>("can_block: 1 " + c.flags);
    SocialStatus status(detail);
    EXPECT_EQ(status.GetFriendState(), c.before) << c.flags;
    status.Block();
    EXPECT_EQ(status.GetFriendState(), c.after) << c.flags;
    EXPECT_FALSE(status.CanPartyInvite());
  }
}

TEST_F(Profiles, OnlyMembersOfAGuildInviteToIt) {
  auto detail = Record<proto::PlayerDetail>("can_block: 1 can_guild_invite: 1");
  SocialStatus status(detail);
  EXPECT_FALSE(status.CanGuildInvite());
  support::Merge(support::Set("guild_info", "guild_id: 3"));
  EXPECT_TRUE(status.CanGuildInvite());
  status.GuildInvite();
  EXPECT_FALSE(status.CanGuildInvite());
}

TEST_F(Profiles, ArenaPointsReachAClass) {
  Master("arena_rank { id: 1 required_pt: 100 } arena_rank { id: 2 required_pt: 200 } arena_rank { id: 3 }");
  for (const auto& [points, reached] : std::map<uint64_t, uint32_t>{{0, 1}, {99, 1}, {100, 2}, {299, 2}, {300, 3}})
    EXPECT_EQ(ArenaClass(points), reached) << points;
}

}  // namespace
}  // namespace social
