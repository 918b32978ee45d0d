// A simulated player who presses, holds, drags and types into whatever can be touched, and uses the back key. The seed
// decides its choices; replies take real time, so two runs with one seed may still part ways.

#pragma once

#include <deque>
#include <glm/vec2.hpp>
#include <optional>
#include <random>
#include <string>

namespace engine {
class SceneObject;
}

namespace journey {

class Walker;

class Explorer {
 public:
  // `walker` steps the frames of a running client.
  Explorer(Walker& walker, uint32_t seed) : walker(walker), seed(seed), random(seed) {}

  // Does one action and waits for a moment. Throws if nothing can be pressed for ten seconds of game time.
  void Step();
  // Describes the seed and the last steps.
  std::string Report() const;

 private:
  struct Target {
    engine::SceneObject* object;
    glm::vec2 point;
  };

  std::optional<Target> FindTarget();
  Target WaitForTarget();
  void Act(const Target& target);
  void Hold(glm::vec2 point);
  void Type(glm::vec2 point);
  void Note(const std::string& step);
  int Below(size_t limit) { return static_cast<int>(random() % limit); }

  Walker& walker;
  const uint32_t seed;
  std::mt19937 random;
  std::deque<std::string> lastSteps;
};

}  // namespace journey
