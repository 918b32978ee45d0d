/*
 * Builds offsets that swing around zero and return to it. Shake and Punch compute the outermost
 * point of each swing in advance, and Through makes a tween that moves between these points in
 * equal times. The random values are drawn when the tween is made, so its loops and restarts
 * repeat the same path.
 */
#include "engine/tween/shake.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/random/random.h"

namespace engine {
namespace {

// Returns the number of swings, at least one back and forth.
int Swings(double seconds, int vibrato) { return std::max(2, TruncateTo<int>(seconds * vibrato)); }

// Moves from zero through all points and back to zero.
Tween Through(double seconds, std::vector<glm::vec3> points, std::function<void(const glm::vec3&)> set) {
  points.emplace_back(0);
  points.insert(points.begin(), glm::vec3(0));
  const auto show = [points = std::move(points), set = std::move(set)](double part) {
    const double at = part * static_cast<double>(points.size() - 1);
    // At the end, `at` is the last index; the limit leaves a next point to mix with.
    const auto before = std::min(static_cast<size_t>(at), points.size() - 2);
    set(Mix(points[before], points[before + 1], at - static_cast<double>(before)));
  };
  // The default easing would make the first swings faster than the last.
  return Tween::Over(seconds, show).SetEase(Ease::Linear);
}

}  // namespace

Tween Shake(double seconds, const ShakeStyle& style, std::function<void(const glm::vec3&)> set) {
  Random& random = SharedRandom();
  const int swings = Swings(seconds, style.vibrato);
  std::vector<glm::vec3> points;
  float angle = random.Range(0.f, 360.f);
  for (int i = 1; i < swings; ++i) {
    // Half a turn plus a deviation, so each swing goes roughly opposite to the last one.
    angle += 180 + random.Range(-style.randomness, style.randomness);
    const glm::quat turn =
        glm::angleAxis(glm::radians(random.Range(-style.randomness, style.randomness)), glm::vec3(0, 1, 0));
    const glm::vec3 swing = turn * glm::vec3(glm::cos(glm::radians(angle)), glm::sin(glm::radians(angle)), 0);
    const float left = style.fadesOut ? 1 - static_cast<float>(i) / static_cast<float>(swings) : 1;
    points.push_back(swing * style.strength * left);
  }
  return Through(seconds, std::move(points), std::move(set));
}

Tween Punch(double seconds, const glm::vec3& direction, int vibrato, float elasticity,
            std::function<void(const glm::vec3&)> set) {
  const int swings = Swings(seconds, vibrato);
  std::vector<glm::vec3> points;
  // One point fewer than swings, as the last swing leads back to zero. With 5 swings and
  // elasticity 0.5 the factors are 1, -0.4, 0.6 and -0.2.
  for (int i = 0; i < swings - 1; ++i) {
    const float left = 1 - static_cast<float>(i) / static_cast<float>(swings);
    points.push_back(direction * (i % 2 == 0 ? left : -left * elasticity));
  }
  return Through(seconds, std::move(points), std::move(set));
}

}  // namespace engine
