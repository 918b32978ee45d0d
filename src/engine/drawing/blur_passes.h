// Passes that copy a target into another one: smaller, or blurred in one direction.

#pragma once

#include "engine/drawing/gpu.h"

namespace engine {

Pass ClearingPass(const FramebufferPart& canvas, Color32 color = {});

inline constexpr int kShrinkFactor = 4;
glm::ivec2 ShrunkSize(const GpuTarget& target);
// Shrinks a picture by kShrinkFactor; each pixel is the mean of 4 by 4.
Pass ShrinkPass(const GpuTarget& from, const GpuTarget& to);
// Blurs in one direction; `radius` is in shares of the target's size.
Pass BlurPass(const GpuTarget& from, const GpuTarget& to, glm::vec2 radius);

}  // namespace engine
