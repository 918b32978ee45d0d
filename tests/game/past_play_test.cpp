#include "game/past_play.h"

#include "app/save_data/save_data.h"
#include "support/journey_test.h"

namespace game {
namespace {

struct PastPlay : support::JourneyTest {};

TEST_F(PastPlay, NoReviewIsWantedAtTheFirstStart) {
  RecallPastPlay().Forget();
  Open("field_normal");
  player.CloseArrivalDialogs();
  EXPECT_FALSE(app::SaveData::Instance().IsExistData(app::SaveDataKey::AppReviewLastCheckKey));
}

TEST_F(PastPlay, LaterStartsKeepTheBadgesOfNewThings) {
  LogIn();
  app::SaveData::Instance().SetData(app::SaveDataKey::AppReviewCompleteRorizTrigger, true);
  others << RecallPastPlay();
  scene::Transition::Jump("field_normal");
  Settle();
  player.CloseArrivalDialogs();
  EXPECT_TRUE(engine::simulation::FindVisible("hubFormation").FindRecursively("badgeView")->IsActive());
}

}  // namespace
}  // namespace game
