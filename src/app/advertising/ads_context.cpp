/*
 * Obtains the rewarded video for this build's ad placement and can start its preloading one frame
 * later.
 */
#include "app/advertising/ads_context.h"

#include "app/build_information/build_information.h"
#include "engine/device/services.h"
#include "engine/task/waits.h"

namespace app {
namespace {

// The coroutine holds its own shared pointer, so the video survives the wait even if the
// AdsContext is destroyed meanwhile.
engine::Task<> PreloadOnNextFrame(std::shared_ptr<engine::RewardedVideo> video) {
  co_await engine::NextFrame();
  video->Preload();
}

}  // namespace

AdsContext::AdsContext()
    : rewardedAd(engine::AppServices().makeRewardedVideo(BuildInformation::Instance().ads.rewardedVideo)) {}

engine::Task<> AdsContext::PreloadRewardedAdOnNextFrame() { return PreloadOnNextFrame(rewardedAd); }

}  // namespace app
