#include "gallery/gallery.h"

namespace {

void ArriveAtSeasonPass(Gallery& gallery) {
  gallery.Open("season_pass");
  gallery.Press("buttonOk");  // the rewards of the levels reached since the last visit
}

const gallery::WayToScene wayToSeasonPass("season_pass", ArriveAtSeasonPass);

}  // namespace

TEST_F(Gallery, SeasonPassPurchases) {
  ArriveAtSeasonPass(*this);
  Press("levelUpButton");
  Look("levels");
  Press("closeButton");
  Press("premiumPassButton");
  Look("premium");
  Press("closeButton");
  Press("challengeButton");
  Look("missions");
}
