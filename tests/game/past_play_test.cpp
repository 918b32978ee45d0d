#include "game/past_play.h"

#include "app/save_data/save_data.h"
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
  const auto hasDeckBadgeAfterStart = [this] {
    others << RecallPastPlay();
    JumpTo("field_normal");
    player.CloseArrivalDialogs();
    return engine::simulation::FindVisible("hubFormation").FindRecursively("badgeView")->IsActive();
  };
  LogIn();
  app::SaveData::Instance().SetData(app::SaveDataKey::AppReviewCompleteRorizTrigger,
                                    true);  // by the device's last player
  EXPECT_FALSE(hasDeckBadgeAfterStart());
  JumpTo("friend");
  ChangePlayer("job { list { key: 1 value { job_id: 1 level: 60 job_deck_idx: 1 } } }");  // opens deck positions
  EXPECT_TRUE(hasDeckBadgeAfterStart());
}

}  // namespace
}  // namespace game
