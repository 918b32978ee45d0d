#include "support/journey_test.h"

namespace home {
namespace {

struct DeletePlayerJourney : support::JourneyTest {};

TEST_F(DeletePlayerJourney, DeletionNeedsTwoConfirmations) {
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

}  // namespace
}  // namespace home
