// Visits the scenes one after another in one running client, while the server's data has faults.

#pragma once

#include "gallery/gallery.h"

namespace gallery {

class Tour : public Gallery {
 public:
  // Logs in the sample player as the leader of a guild.
  Tour();

  // The seeds of the tests: a few in the suite, or those that `scripts/explore` sets with EXPLORE_SEED.
  static std::vector<uint32_t> Seeds(std::vector<uint32_t> usual);
  static std::vector<std::string> Scenes();

  // Jumps to a scene and answers questions until the player is free to act, there or at home. Returns an error text if
  // the scene didn't start.
  std::string Visit(const std::string& scene);
  // Answers questions, and leaves the title, until the player is free to act.
  void GoOn();
  // Goes home from any screen, by the buttons that lead back.
  void ReturnHome();
};

}  // namespace gallery
