// Loads and shows the videos that players watch for a reward.

#pragma once

#include "app/singleton.h"
#include "engine/device/rewarded_video.h"
#include "engine/task/task.h"

namespace app {

class AdsContext : public Singleton<AdsContext> {
 public:
  AdsContext();
  engine::RewardedVideo& RewardedAd() const { return *rewardedAd; }
  // Waits for the next frame, so that loading doesn't delay the screen that is opening.
  engine::Task<> PreloadRewardedAdOnNextFrame();

 private:
  std::shared_ptr<engine::RewardedVideo> rewardedAd;
};

}  // namespace app
