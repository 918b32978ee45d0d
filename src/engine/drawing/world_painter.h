// The world as one camera sees it: its background or the sky, models, shadows and particles.

#pragma once

#include "engine/drawing/gpu_cache.h"
#include "engine/drawing/scene_snapshot.h"

namespace engine {

class Camera;

struct WorldTarget {
  FramebufferPart canvas;
  PixelFormat format;
  const GpuTarget* shadowMap;  // null: no shadows
};

void AddWorldPasses(Frame& frame, GpuCache& cache, const SceneSnapshot& scene, const Camera& camera,
                    const WorldTarget& target);

}  // namespace engine
