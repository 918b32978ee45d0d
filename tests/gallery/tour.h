// A tour of the scenes in one client that keeps running, while something is wrong with what its server sends.

#pragma once

#include "gallery/gallery.h"

namespace gallery {

class Tour : public Gallery {
 public:
  // The sample player, as the leader of a guild.
  Tour();

  // In the suite there are a few; `scripts/explore` sets others with EXPLORE_SEED.
  static std::vector<uint32_t> Seeds(std::vector<uint32_t> usual);
  static std::vector<std::string> Scenes();

  // Jumps to the scene and answers questions until the player is free again, there or at home. Returns why the scene
  // didn't start, or nothing.
  std::string Visit(const std::string& scene);
  // Answers questions and leaves the title until the player is free to do something else.
  void GoOn();
  // From anywhere, by the buttons that lead back.
  void ReturnHome();
};

}  // namespace gallery
