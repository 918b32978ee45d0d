#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "support/journey_test.h"
#include "support/world_clock.h"

namespace {

// A client left open at the home page for longer than a session lasts.
struct ExpiredSession : support::JourneyTest {
  ExpiredSession() {
    LogIn();
    Settle();
    support::SleepDays(world, 2);
    player.Wait(2);
  }
};

TEST_F(ExpiredSession, PartyCanBeFounded) {
  auto& own = social::party::GrpcManager::Instance().Party();
  const auto founding = own.ConnectAndCreateRoomAsync();
  Await(founding);
  EXPECT_TRUE(founding.Get());
  EXPECT_TRUE(own.IsInRoom());
}

}  // namespace
