#include <gtest/gtest.h>

#include "realtime/server/realtime_server.h"

namespace realtime {
namespace {

TEST(RealtimeServer, ARoomThatIsOpenedLateStaysForItsFirstPlayer) {
  RealtimeServer server({});
  server.Step(60'000);
  server.OpenRoom("war", {.emptyRoomTtl = 10'000});
  server.Step(69'000);
  EXPECT_TRUE(server.FindRoom("war"));
  server.Step(70'000);
  EXPECT_FALSE(server.FindRoom("war"));
}

}  // namespace
}  // namespace realtime
