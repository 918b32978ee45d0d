// Notices that the server sends by itself.

#include "proto/social.pb.h"
#include "realtime/grpc/notify.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/party/party_services.h"
#include "world/server/neighbours.h"

namespace {

struct Notices : support::JourneyTest {
  void OpenShop() {
    Open("shop");
    WaitUntil([this] { return !world.Parties().Listening().empty(); });
  }
};

TEST_F(Notices, FriendRequestAppearsOverAnyScreen) {
  world.Player().Get<proto::PlayerOtherList>().Clear();
  OpenShop();
  EXPECT_TRUE(world::Neighbours(world).Approach(world::Database::kFirstAccount));
  WaitForText("wants to be your friend");
  Press("positiveButton");
  const auto& relations = world.Player().Get<proto::PlayerOtherList>().others();
  WaitUntil([&] { return relations.size() == 1 && relations[0].is_friend() != 0; });
}

TEST_F(Notices, MaintenanceLeadsToTheTitle) {
  OpenShop();
  world.SetMaintenance(true);
  WaitForText("being maintained");
  Press("positiveButton");
  WaitUntil([] { return Scene() == "title"; });
  world.SetMaintenance(false);
  player.GoOn();
}

// The player logs in from a second window. At home, no battle connection tells the first one.
TEST_F(Notices, SecondWindowSendsTheFirstToTheTitle) {
  OpenShop();
  realtime::Notify other(world.Parties().Address(), SessionOf(sample::kMira));
  other.StartEvent(sample::kMira, [] { return ""; });
  WaitForScene("title");
  WaitForText("You are playing in another window now.");
}

}  // namespace
