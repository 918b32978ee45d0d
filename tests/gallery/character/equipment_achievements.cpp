/*
 * Receives four achievement rewards in a row, then captures the stamp rewards and the power gains,
 * closing the first dialog before it opens the second.
 */
#include "gallery/gallery.h"

TEST_F(Gallery, EquipmentAchievements) {
  Open("achievement_equipment");
  for (int i = 0; i < 4; ++i) Press("buttonToReceive");
  Look("received");
  Press("stampRewardButton");
  Look("stamps");
  Press("closeButton");
  Press("powerButton");
  Look("gains");
}
