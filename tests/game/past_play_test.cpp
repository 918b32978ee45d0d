/*
 * Checks what the client recalls about a player who has played before. RecallPastPlay has to be
 * called before the home field opens; its result is either forgotten at once or kept in "others"
 * for the rest of the test.
 */
#include "game/past_play.h"

#include "app/save_data/save_data.h"
#include "net/network_dispatcher.h"
#include "support/journey_test.h"

namespace game {
namespace {

struct PastPlay : support::JourneyTest {
  void JumpTo(const std::string& scene) {
    scene::Transition::Jump(scene);
    WaitForScene(scene);
  }
};

TEST_F(PastPlay, NoReviewIsWantedAtTheFirstStart) {
  RecallPastPlay().Forget();
  Open("field_normal");
  player.CloseArrivalDialogs();
  EXPECT_FALSE(app::SaveData::Instance().IsExistData(app::SaveDataKey::AppReviewLastCheckKey));
}

TEST_F(PastPlay, OnlyTheFirstStartOfEachPlayerEndsBadges) {
  // Searches anew at each call, because the home field is built again at each start.
  const auto hasDeckBadge = [] {
    return engine::simulation::FindVisible("hubFormation").FindRecursively("badgeView")->IsActive();
  };
  const auto start = [this] {
    others << RecallPastPlay();
    JumpTo("field_normal");
    player.CloseArrivalDialogs();
    Settle();
  };
  LogIn();
  app::SaveData::Instance().SetData(app::SaveDataKey::AppReviewCompleteRorizTrigger,
                                    true);  // by the device's last player
  start();
  EXPECT_FALSE(hasDeckBadge());
  // Leaves the home field, so that the second start really enters it again.
  JumpTo("friend");
  WaitUntil([] { return !net::NetworkDispatcher::Instance().IsBusy(); });  // or a reply brings the old level back
  ChangePlayer("job { list { key: 1 value { job_id: 1 level: 60 job_deck_idx: 1 } } }");  // opens deck positions
  start();
  // The second start must leave the new badge alone, although it recalls past play just like the
  // first.
  EXPECT_TRUE(hasDeckBadge());
}

}  // namespace
}  // namespace game
