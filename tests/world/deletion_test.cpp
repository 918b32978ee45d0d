// A player deletes their data. The world goes on, and they may begin anew on the same device.

#include "app/save_data/save_data.h"
#include "net/api/friend_api.h"
#include "net/api/player_api.h"
#include "proto/social.pb.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "world/neighbours.h"

namespace world {
namespace {

struct Deletion : support::JourneyTest {};

// An error in the world's own steps would end it.
TEST_F(Deletion, TheWorldGoesOnThoughPeopleWereAboutToAnswer) {
  LogIn();
  constexpr uint64_t kBrannoch = 59003;
  Await(net::FriendApi::RequestSendAsync(std::vector{kBrannoch}));
  Await(net::PlayerApi::DeleteAsync(7));
  world.WakeBots();
  Neighbours(world).Approach(7);
  player.Wait(1);
  EXPECT_THAT(world.Player(kBrannoch).Get<proto::PlayerOtherList>().others(), testing::IsEmpty());
}

TEST_F(Deletion, TheNextPlayerIsCreditedWithNothing) {
  constexpr auto kDeed = app::SaveDataKey::DungeonIsClearedFirstAbyss;
  LogIn();
  app::SaveData::Instance().SetData(kDeed, 1);
  Await(net::PlayerApi::DeleteAsync(Stored().player().id()));
  scene::SoftReset::Exec();
  player.GoOnUntil([] { return Scene() == "field_normal"; });
  EXPECT_FALSE(app::SaveData::Instance().IsExistData(kDeed));
}

}  // namespace
}  // namespace world
