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

TEST_F(Gallery, AchievementsAtTheHighestRank) {
  world.Player().Merge("proto.StoredData { player { achievement_rank: 30 achievement_point: 4090 } }");
  Open("achievement");
  Press("buttonToOpenRankList");
  Look();
}
