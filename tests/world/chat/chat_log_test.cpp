#include "world/chat/chat_log.h"

#include <gtest/gtest.h>

#include "world/database.h"

namespace world {

TEST(ChatLog, AdmitsToChannelsByTheirWholeName) {
  constexpr int64_t kNow = 1'800'000'000;
  Database database("data/world", {}, kNow);
  for (const char* installation : {"Mira", "Mira2"}) database.OpenAccount(installation);
  const std::pair<const char*, bool> cases[] = {
      {"world_1", true},   {"world_22", true}, {"world_0", false}, {"world_23", false}, {"world_1xyz", false},
      {"world_01", false}, {"dm_7_8", true},   {"dm_8_7", false},  {"dm_7x1_8", false}, {"dm_7_7", false},
      {"dm_8_9", false},   {"guild_0", false}, {"guild_x", false}, {"grp_1x", false},   {"_badge_7", true},
      {"_badge_8", false}, {"party_1", false}};
  const ChatLog log(database, database.Shared(), kNow);
  for (const auto& [channel, isOpen] : cases) EXPECT_EQ(log.Admits(7, channel), isOpen) << channel;
}

}  // namespace world
