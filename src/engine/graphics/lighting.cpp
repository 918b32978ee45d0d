/*
 * Hands out references into PerLoop storage, found by type, so callers change the settings in
 * place.
 */
#include "engine/graphics/lighting.h"

#include "engine/loop/per_loop.h"

namespace engine {
namespace {

// Gives the count its own type for PerLoop, and its default.
struct Samples {
  int perPixel = 1;
};

}  // namespace

RenderSettings& SceneLighting() { return PerLoop<RenderSettings>(); }
ShadowSettings& SceneShadows() { return PerLoop<ShadowSettings>(); }
int& SamplesPerPixel() { return PerLoop<Samples>().perPixel; }

}  // namespace engine
