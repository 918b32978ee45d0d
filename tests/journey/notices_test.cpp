// Notices that the server sends by itself.

#include "proto/social.pb.h"
#include "support/journey_test.h"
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

}  // namespace
