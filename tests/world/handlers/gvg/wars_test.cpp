#include "world/handlers/gvg/wars.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "world/game_world.h"
#include "world/handlers/guild/guilds.h"
#include "world/people.h"

namespace world {
namespace {

TEST(Wars, ResultsNameDeletedGuilds) {
  constexpr uint64_t kMagpies = 4;
  const engine::FrameLoop loop;
  GameWorld world{{}};
  world.Edit(0, [](Request& request) {
    for (const uint64_t id : MemberIds(request, kMagpies)) LeaveGuild(request, id);
    ASSERT_FALSE(FindGuild(request, kMagpies));
    for (const auto& battle : request.Shared<proto::GvgHistoryList>().list()) {
      const auto shown = WithGuilds(request, battle);
      EXPECT_FALSE(shown.guild1_name().empty() || shown.guild2_name().empty()) << shown.DebugString();
    }
  });
}

}  // namespace
}  // namespace world
