// Draws particles as billboards.

#pragma once

#include "engine/drawing/gpu_cache.h"
#include "engine/effects/emitter.h"

namespace engine {

// The camera's axes.
struct BillboardAxes {
  glm::vec3 right{1, 0, 0}, up{0, 1, 0};
  bool isFlat = false;  // for canvases, which have no ground
};

void DrawParticle(GpuCache& cache, Pass& pass, const PixelBox& clip, const Particle& particle,
                  const BillboardAxes& camera);

}  // namespace engine
