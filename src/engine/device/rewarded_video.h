// The interface for advertisements that players watch for a reward. This default never has any.

#pragma once

#include <string>

#include "engine/rx/subject.h"

namespace engine {

// The videos for one placement in the game.
class RewardedVideo {
 public:
  virtual ~RewardedVideo() = default;
  virtual bool IsOffered() const { return false; }  // whether a video network is available
  virtual bool IsReady() const { return false; }
  virtual void Preload() {}
  virtual void Load() { failedToLoad.OnNext("NoAdvertisement"); }
  virtual void Show() { failedToShow.OnNext("NoAdvertisement"); }

  rx::Subject<rx::Unit> received;  // emits when a video is loaded
  rx::Subject<std::string> failedToLoad;
  rx::Subject<std::string> failedToShow;
  rx::Subject<rx::Unit> completed;  // emits when the player has watched to the end
  rx::Subject<rx::Unit> closed;
};

}  // namespace engine
