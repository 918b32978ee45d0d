/*
 * Turns a video's events into one awaitable result: the subscriptions set local flags, and two
 * waits check them, first for loading and then for closing.
 */
#include "app/advertising/watch_video.h"

#include "engine/device/rewarded_video.h"
#include "engine/log.h"
#include "engine/task/waits.h"

namespace app {

engine::Task<bool> WatchVideo(engine::RewardedVideo& video) {
  constexpr double kLongestLoad = 30;  // seconds; some ad networks never answer
  bool isReceived = video.IsReady(), hasFailed = false, isCompleted = false, isClosed = false;
  rx::CompositeDisposable watches;
  // The subscriptions come before Load() so that an early answer isn't missed. The handlers refer
  // to the local flags, which are declared before `watches` and therefore destroyed after it.
  watches << video.received.Subscribe([&](auto) { isReceived = true; })
          << video.failedToLoad.Subscribe([&](const std::string& code) {
               hasFailed = true;
               engine::LogError("OnFailedToLoad Error:" + code);
             })
          << video.failedToShow.Subscribe([&](const std::string& code) {
               hasFailed = true;
               engine::LogInfo("OnFailedToShow Error:" + code);
             })
          << video.completed.Subscribe([&](auto) { isCompleted = true; })
          << video.closed.Subscribe([&](auto) { isClosed = true; });
  if (!isReceived) video.Load();
  const auto& time = engine::FrameLoop::Current().Time();
  // Unscaled time keeps the limit at 30 real seconds even if the game is paused or slowed.
  co_await engine::Until(
      [&, end = time.unscaled + kLongestLoad] { return isReceived || hasFailed || time.unscaled > end; });
  if (hasFailed || !isReceived) co_return false;
  video.Show();
  co_await engine::Until([&] { return isClosed || hasFailed; });
  co_return isCompleted&& isClosed;
}

}  // namespace app
