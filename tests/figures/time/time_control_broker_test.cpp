/*
 * Runs the broker against a simulated realtime server and shows that a stop is refused in a room
 * the client joined and accepted in one it created.
 */
#include "figures/time/time_control_broker.h"

#include <gmock/gmock.h>

#include "realtime/service/multiplay_manager.h"
#include "realtime/service/room_operations.h"
#include "support/realtime_world.h"

namespace figures {
namespace {

TEST(MultiplayTimeControlBroker, OnlyTheMasterClientPausesTheRoom) {
  support::RealtimeWorld world;
  const auto client = world.NewClient();
  world.Run(realtime::MultiplayManager::InitialConnect(7, "good"));
  ITimeControlBroker& broker = MultiplayTimeControlBroker::Default();

  const auto host = world.NewPlayerIn("theirs", 8);
  world.Run(realtime::RoomJoin::Join("theirs"));
  EXPECT_FALSE(broker.PublishStop(true));

  world.Run(realtime::RoomLeave::Leave(false));
  world.Run(realtime::RoomCreate::Create("own", {}));
  // The same call now succeeds, and ObserveStop yields the published value to the client that sent
  // it.
  EXPECT_TRUE(broker.PublishStop(true));
  EXPECT_EQ(world.Run(broker.ObserveStop()), true);
}

}  // namespace
}  // namespace figures
