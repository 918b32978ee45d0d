// Particle emitters. Particles are calculated from the time alone: nothing is simulated, and undrawn effects cost
// nothing.

#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <vector>

#include "engine/animation/gradient.h"
#include "engine/graphics/texture.h"
#include "engine/scene/component.h"

namespace engine {

// A spark points in its direction of flight.
enum class ParticleShape { Glow, Spark, Ring, Disc, Star, Slash };

// Lengths are in units of the effect's object, times in seconds, angles in degrees.
struct Emitter {
  ParticleShape shape = ParticleShape::Glow;
  TexturePtr texture;    // replaces the shape
  bool additive = true;  // true for light, false for smoke and solid particles
  bool flat = false;     // lies on the ground instead of facing the camera
  bool inFront = false;  // neither the ground nor a struck body cuts it, for the flashes and arcs of blows

  int trigger = 0;  // the VfxInstance trigger that starts it
  float delay = 0;
  int burst = 0;   // number of particles at the start
  float rate = 0;  // particles a second, as long as they can finish before the effect ends
  float life = 0.5f;

  glm::vec3 position{0};
  glm::vec3 area{0};  // radii of the ellipsoid in which particles start
  glm::vec3 direction{0, 1, 0};
  float spread = 180;  // maximum angle to the direction
  glm::vec2 speed{0};  // minimum and maximum
  float gravity = 0;
  float angle = 0, spin = 0;  // initial angle, and its change for each second

  glm::vec2 size{0.3f};  // initial and final size
  Color color = kWhite;
  Gradient colors{{{0, kWhite}}, {{0.4f, 1}, {1, 0}}};  // over the particle's life; fades out by default
};
void ReadValue(const Layout& layout, Emitter& emitter);

// A billboard in world coordinates.
struct Particle {
  glm::vec3 position{0}, velocity{0};
  float size = 0, angle = 0;
  Color color;
  float age = 0;  // 0 to 1 over its life
  const Emitter* emitter = nullptr;
};

// The state of a playing effect at a moment.
struct EffectMoment {
  glm::mat4 toWorld{1};
  double time = 0, length = 0;  // in seconds; the length may be infinite
  uint32_t seed = 0;
  Color tint = kWhite;
  float defaultRate = 0;  // for emitters without burst and rate
  float density = 1;      // factor for the number of particles
};
// Returns a different seed for each play, without using the game's random generator.
uint32_t NextEffectSeed();
void AddParticles(std::vector<Particle>& particles, const Emitter& emitter, const EffectMoment& moment);

// A component that is drawn as particles.
class ParticleSource : public Component {
 public:
  virtual void CollectParticles(std::vector<Particle>& particles) const = 0;
};

}  // namespace engine
