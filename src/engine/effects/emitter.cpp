#include "engine/effects/emitter.h"

#include <cmath>
#include <numbers>
#include <random>

#include "engine/scene/transform.h"
#include "engine/ui/layout_values.h"

namespace engine {
namespace {

constexpr int64_t kMostParticles = 1000;  // limits an emitter's burst, and its continuous particles
constexpr size_t kMostTogether = 50'000;  // a small file can have thousands of emitters

// Random numbers that are the same for a particle in every frame.
class ParticleDice {
 public:
  ParticleDice(uint32_t seed, int64_t index) : numbers(Scramble(Scramble(seed) + uint32_t(index))) {}

  float Next() { return float(numbers()) / float(std::minstd_rand::max()); }

  // Returns a random direction within `degrees` of +z, evenly distributed.
  glm::vec3 Direction(float degrees) {
    const float z = glm::mix(1.f, std::cos(glm::radians(degrees)), Next());
    const float around = Next() * 2 * std::numbers::pi_v<float>, away = std::sqrt(std::max(0.f, 1 - z * z));
    return {std::cos(around) * away, std::sin(around) * away, z};
  }

 private:
  // Scrambles the seed, as a linear generator returns similar numbers for neighbouring seeds.
  static uint32_t Scramble(uint32_t value) {
    for (int round = 0; round < 3; ++round) value = (value ^ value >> 15) * 2654435761u;
    return value;
  }

  std::minstd_rand numbers;
};

Particle ParticleAt(const Emitter& emitter, const EffectMoment& moment, int64_t index, float seconds) {
  ParticleDice dice(moment.seed, index);
  const glm::vec3 outward = dice.Direction(180);
  const glm::vec3 start = emitter.position + outward * std::cbrt(dice.Next()) * emitter.area;
  const glm::vec3 way = LookRotation(emitter.direction) * dice.Direction(emitter.spread);
  const glm::vec3 velocity = way * glm::mix(emitter.speed.x, emitter.speed.y, dice.Next());
  const glm::vec3 fall(0, -emitter.gravity * seconds, 0);
  const float age = seconds / emitter.life, easedAge = age * (2 - age);
  return {.position = moment.toWorld * glm::vec4(start + (velocity + fall / 2.f) * seconds, 1),
          .velocity = glm::mat3(moment.toWorld) * (velocity + fall),
          .size = glm::mix(emitter.size.x, emitter.size.y, easedAge) * glm::length(glm::vec3(moment.toWorld[1])),
          .angle = emitter.angle + emitter.spin * seconds,
          .color = emitter.color * emitter.colors.Evaluate(age) * moment.tint,
          .age = age,
          .emitter = &emitter};
}

}  // namespace

uint32_t NextEffectSeed() {
  constexpr uint32_t kSeedsAPlay = 64;  // each emitter of an effect uses one of them
  static uint32_t plays = 0;
  return ++plays * kSeedsAPlay;
}

void AddParticles(std::vector<Particle>& particles, const Emitter& emitter, const EffectMoment& moment) {
  const double time = moment.time - emitter.delay;
  if (time < 0 || emitter.life <= 0 || particles.size() > kMostTogether) return;
  if (time < emitter.life) {
    const auto burst = int64_t(std::ceil(float(emitter.burst) * moment.density));
    for (int64_t i = 0; i < std::min(burst, kMostParticles); ++i)
      particles.push_back(ParticleAt(emitter, moment, -1 - i, float(time)));
  }
  constexpr double kHighestRate = 1e6;  // keeps the particles' numbers within an integer
  const double wanted = moment.density * (emitter.rate > 0 || emitter.burst > 0 ? emitter.rate : moment.defaultRate);
  const double rate = std::min(wanted, kHighestRate);
  if (rate <= 0) return;
  const double lastBirth = std::clamp(moment.length - emitter.delay - emitter.life, 0.0, time);
  const auto last = int64_t(lastBirth * rate),
             oldest = int64_t(std::max(0.0, std::floor((time - emitter.life) * rate) + 1));
  for (int64_t i = std::max(oldest, last - kMostParticles); i <= last; ++i)
    particles.push_back(ParticleAt(emitter, moment, i, float(time - double(i) / rate)));
}

void ReadValue(const Layout& layout, Emitter& emitter) {
  ReadIfGiven(layout, "shape", emitter.shape);
  ReadIfGiven(layout, "texture", emitter.texture);
  ReadIfGiven(layout, "additive", emitter.additive);
  ReadIfGiven(layout, "flat", emitter.flat);
  ReadIfGiven(layout, "inFront", emitter.inFront);
  ReadIfGiven(layout, "trigger", emitter.trigger);
  ReadIfGiven(layout, "delay", emitter.delay);
  ReadIfGiven(layout, "burst", emitter.burst);
  ReadIfGiven(layout, "rate", emitter.rate);
  ReadIfGiven(layout, "life", emitter.life);
  ReadIfGiven(layout, "position", emitter.position);
  ReadIfGiven(layout, "area", emitter.area);
  ReadIfGiven(layout, "direction", emitter.direction);
  ReadIfGiven(layout, "spread", emitter.spread);
  ReadIfGiven(layout, "speed", emitter.speed);
  ReadIfGiven(layout, "gravity", emitter.gravity);
  ReadIfGiven(layout, "angle", emitter.angle);
  ReadIfGiven(layout, "spin", emitter.spin);
  ReadIfGiven(layout, "size", emitter.size);
  ReadIfGiven(layout, "color", emitter.color);
  ReadIfGiven(layout, "colors", emitter.colors);
}

}  // namespace engine
