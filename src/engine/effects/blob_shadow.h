// A soft dark spot on the ground at its object's position.

#pragma once

#include "engine/effects/emitter.h"

namespace engine {

class BlobShadow : public ParticleSource {
 public:
  void CollectParticles(std::vector<Particle>& particles) const override;

  Setting<float> radius{this, "radius", 0.5f};
  Setting<float> opacity{this, "opacity", 0.45f};
};

}  // namespace engine
