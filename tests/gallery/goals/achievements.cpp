#include "gallery/gallery.h"

TEST_F(Gallery, Achievements) {
  Open("achievement");
  Press("buttonToOpenRankList");
  Look("ranks");
  Press("closeButton");
  Press("Category4/buttonTab");
  Look("growth");
  Press("Cell0/buttons/buttonToReceiveReward");
  Press("buttonOk");
  player.Wait(1);
  Look("rank up");
}
