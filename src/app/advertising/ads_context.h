// The videos that players watch for a reward.

#pragma once

#include "app/singleton.h"
#include "engine/device/rewarded_video.h"
#include "engine/task/task.h"

namespace app {

class AdsContext : public Singleton<AdsContext> {
 public:
  AdsContext();
  engine::RewardedVideo& RewardedAd() const { return *rewardedAd; }
  // A frame later, so that the screen that opens is there first.
  engine::Task<> PreloadRewardedAdOnNextFrame();

 private:
  std::shared_ptr<engine::RewardedVideo> rewardedAd;
};

}  // namespace app
