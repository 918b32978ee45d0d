#include "engine/graphics/lighting.h"

#include "engine/loop/per_loop.h"

namespace engine {

RenderSettings& SceneLighting() { return PerLoop<RenderSettings>(); }
ShadowSettings& SceneShadows() { return PerLoop<ShadowSettings>(); }

}  // namespace engine
