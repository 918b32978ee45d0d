#include "net/api/friend_api.h"
#include "net/api/player_api.h"
#include "proto/social.pb.h"
#include "support/journey_test.h"
#include "world/neighbours.h"

namespace home {
namespace {

struct DeletePlayerJourney : support::JourneyTest {};

TEST_F(DeletePlayerJourney, NeedsTheCheckMarkAndASecondAnswerAndEndsAtTheTitle) {
  Open("settings");
  Press("Account/buttonTab");
  const auto confirmTwice = [this] {
    Press("deletePlayer/button");
    Press("checkMark");
    Press("buttonOK");
    player.Touch("positiveButton");
  };

  RefuseNext("/player/delete");
  confirmTwice();
  WaitUntil([this] { return Requests("/player/delete") == 1; });
  Settle();
  Press("positiveButton");
  EXPECT_EQ(Scene(), "settings");

  confirmTwice();
  WaitUntil([] { return Scene() == "title"; });
  EXPECT_EQ(Requests("/player/delete"), 2);
}

// An error in the world's own steps would end it.
TEST_F(DeletePlayerJourney, TheWorldGoesOnThoughPeopleWereAboutToAnswer) {
  LogIn();
  constexpr uint64_t kBrannoch = 59003;
  Await(net::FriendApi::RequestSendAsync(std::vector{kBrannoch}));
  Await(net::PlayerApi::DeleteAsync(7));
  world.WakeBots();
  world::Neighbours(world).Approach(7);
  player.Wait(1);
  EXPECT_THAT(world.Player(kBrannoch).Get<proto::PlayerOtherList>().others(), testing::IsEmpty());
}

}  // namespace
}  // namespace home
