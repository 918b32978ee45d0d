// Tests of what happens after a player has deleted their data.

#include "app/save_data/save_data.h"
#include "net/api/friend_api.h"
#include "net/api/player_api.h"
#include "proto/social.pb.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/server/neighbours.h"

namespace world {
namespace {

struct Deletion : support::JourneyTest {};

// The world's steps must not fail when a bot answers a player who is gone.
TEST_F(Deletion, BotsIgnoreADeletedPlayersRequests) {
  LogIn();
  constexpr uint64_t kBrannoch = 59003;
  Await(net::FriendApi::RequestSendAsync(std::vector{kBrannoch}));
  Await(net::PlayerApi::DeleteAsync(sample::kMira));
  world.WakeBots();
  Neighbours(world).Approach(7);
  player.Wait(1);
  EXPECT_THAT(world.Player(kBrannoch).Get<proto::PlayerOtherList>().others(), testing::IsEmpty());
}

TEST_F(Deletion, ClearsTheProgressOnTheDevice) {
  constexpr auto kDeed = app::SaveDataKey::DungeonIsClearedFirstAbyss;
  auto& reminders = services.notifications->scheduled;
  player.WalkHome();
  reminders.clear();  // each login schedules them again
  scene::SoftReset::Exec();
  WaitForScene("title");
  player.GoOn();
  EXPECT_THAT(reminders, testing::Not(testing::IsEmpty())) << "the light in the room still burns";
  app::SaveData::Instance().SetData(kDeed, 1);
  Await(net::PlayerApi::DeleteAsync(Stored().player().id()));
  scene::SoftReset::Exec();
  WaitForScene("title");
  player.GoOnUntil([] { return Scene() == "field_normal"; });
  EXPECT_FALSE(app::SaveData::Instance().IsExistData(kDeed));
  EXPECT_THAT(reminders, testing::IsEmpty());
}

}  // namespace
}  // namespace world
