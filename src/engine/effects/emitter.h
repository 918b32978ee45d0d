// What effects are made of. Particles are a function of time: nothing is simulated, and only drawing computes them.

#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <vector>

#include "engine/animation/gradient.h"
#include "engine/graphics/texture.h"
#include "engine/scene/component.h"

namespace engine {

// A spark points the way it flies.
enum class ParticleShape { Glow, Spark, Ring, Disc, Star, Slash };

// Lengths are in units of the effect's object, times in seconds, angles in degrees.
struct Emitter {
  ParticleShape shape = ParticleShape::Glow;
  TexturePtr texture;    // instead of the shape
  bool additive = true;  // light; otherwise smoke or matter
  bool flat = false;     // lies on the ground instead of facing the camera

  int trigger = 0;  // the part of a VfxInstance that it belongs to
  float delay = 0;
  int burst = 0;   // particles at the start
  float rate = 0;  // particles a second, for as long as they can end with the effect
  float life = 0.5f;

  glm::vec3 position{0};
  glm::vec3 area{0};  // they start in an ellipsoid with these radii
  glm::vec3 direction{0, 1, 0};
  float spread = 180;  // around the direction
  glm::vec2 speed{0};  // least and most
  float gravity = 0;
  float angle = 0, spin = 0;  // at the start, and a second

  glm::vec2 size{0.3f};  // at the start and at the end
  Color color = kWhite;
  Gradient colors{{{0, kWhite}}, {{0.4f, 1}, {1, 0}}};  // over its life; by default it fades out
};
void ReadValue(const Layout& layout, Emitter& emitter);

// One billboard, in the world.
struct Particle {
  glm::vec3 position{0}, velocity{0};
  float size = 0, angle = 0;
  Color color;
  float age = 0;  // in shares of its life
  const Emitter* emitter = nullptr;
};

// A moment of one play of an effect.
struct EffectMoment {
  glm::mat4 toWorld{1};
  double time = 0, length = 0;  // seconds; the length may be infinite
  uint32_t seed = 0;
  Color tint = kWhite;
  float defaultRate = 0;  // for emitters that have neither a burst nor a rate
  float density = 1;      // the share of its particles that an emitter makes
};
// Plays differ from each other, and take no numbers from the game's own chance.
uint32_t NextEffectSeed();
void AddParticles(std::vector<Particle>& particles, const Emitter& emitter, const EffectMoment& moment);

// A component that is drawn as billboards.
class ParticleSource : public Component {
 public:
  virtual void CollectParticles(std::vector<Particle>& particles) const = 0;
};

}  // namespace engine
