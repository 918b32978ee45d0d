#include "world/server/neighbours.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "pmisc/guild.pb.h"
#include "proto/enum_guild.pb.h"
#include "world/game_world.h"
#include "world/handlers/guild/guilds.h"
#include "world/people.h"

namespace world {
namespace {

TEST(Neighbours, ApplyUntilAPlayersGuildIsWellFilled) {
  constexpr uint64_t kGuild = 4, kOtherGuild = 1, kFounder = 8;
  const engine::FrameLoop loop;
  GameWorld world{{}};
  world.AddPlayer(kFounder).Merge("proto.StoredData { guild_info { guild_id: 4 guild_member_role: 1 } }");
  size_t members = 0, others = 0;
  for (int day = 0; day < 20; ++day) {
    Neighbours(world).Approach(kFounder);
    world.Edit(kFounder, [&](Request& request) {
      const auto open = request.Shared<pmisc::GuildMemberRequestList>().list();
      for (const auto& each : open)
        if (each.guild_id() == kGuild) EnterGuild(request, kGuild, each.player_id(), proto::GuildMemberRole::Member);
      members = MemberIds(request, kGuild).size();
      others = MemberIds(request, kOtherGuild).size();
    });
  }
  EXPECT_GE(members, 12u);
  EXPECT_GE(others, 3u) << "they remain rivals";
}

}  // namespace
}  // namespace world
