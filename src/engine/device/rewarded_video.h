// Advertisements that players watch for a reward. This one never has any.

#pragma once

#include <string>

#include "engine/rx/subject.h"

namespace engine {

// The videos of one place in the game.
class RewardedVideo {
 public:
  virtual ~RewardedVideo() = default;
  virtual bool IsOffered() const { return false; }  // whether there is anybody to show one
  virtual bool IsReady() const { return false; }
  virtual void Preload() {}
  virtual void Load() { failedToLoad.OnNext("NoAdvertisement"); }
  virtual void Show() { failedToShow.OnNext("NoAdvertisement"); }

  rx::Subject<rx::Unit> received;  // loaded and ready to be shown
  rx::Subject<std::string> failedToLoad;
  rx::Subject<std::string> failedToShow;
  rx::Subject<rx::Unit> completed;  // watched to its end
  rx::Subject<rx::Unit> closed;
};

}  // namespace engine
