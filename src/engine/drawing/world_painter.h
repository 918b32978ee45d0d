// The world as one camera sees it: its background or the sky, models, shadows and particles.

#pragma once

#include "engine/drawing/gpu_cache.h"
#include "engine/drawing/scene_snapshot.h"

namespace engine {

class Camera;

void AddWorldPasses(Frame& frame, GpuCache& cache, const SceneSnapshot& scene, const Camera& camera, GlName framebuffer,
                    const PixelBox& viewport);

}  // namespace engine
