#include "engine/effects/blob_shadow.h"

#include "engine/scene/scene_object.h"

namespace engine {

void BlobShadow::CollectParticles(std::vector<Particle>& particles) const {
  static const Emitter look{.shape = ParticleShape::Disc, .additive = false, .flat = true};
  const Transform& place = Object().Transform();
  particles.push_back({.position = place.Position(),
                       .size = 2 * radius * std::abs(place.Scale().x),
                       .color = kBlack.WithAlpha(opacity),
                       .emitter = &look});
}

}  // namespace engine
