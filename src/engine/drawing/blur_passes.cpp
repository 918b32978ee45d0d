#include "engine/drawing/blur_passes.h"

#include <glm/common.hpp>

namespace engine {
namespace {

constexpr uint8_t kBlurWeights[] = {7, 17, 32, 46, 51, 46, 32, 17, 7};  // add up to 255

// Copies without alpha add up, and an opaque black ground gives the alpha back.
void AddShifted(Pass& pass, const GpuTarget& from, glm::vec2 shift, uint8_t weight) {
  pass.AddRect({from.Picture().texture, {shift.x, shift.y, 1, 1}}, Rect::Between({0, 0}, pass.viewport.Size()),
               {weight, weight, weight, 0});
}

}  // namespace

Pass ClearingPass(const FramebufferPart& canvas, Color32 color) {
  Pass pass = Pass::Flat(canvas.framebuffer, canvas.box);
  pass.clear = color;
  return pass;
}

glm::ivec2 ShrunkSize(const GpuTarget& target) {
  return glm::max(glm::ivec2(target.Box().width, target.Box().height) / kShrinkFactor, 1);
}

// Reads 4 points between pixels: the texture filter returns the mean of 4 pixels for each.
Pass ShrinkPass(const GpuTarget& from, const GpuTarget& to) {
  static_assert(kShrinkFactor == 4);
  Pass pass = ClearingPass(to.Whole(), {0, 0, 0, 255});
  for (const glm::vec2 corner : {glm::vec2(-1, -1), {-1, 1}, {1, -1}, {1, 1}})
    AddShifted(pass, from, corner / from.Box().Size(), 64);
  return pass;
}

Pass BlurPass(const GpuTarget& from, const GpuTarget& to, glm::vec2 radius) {
  Pass pass = ClearingPass(to.Whole(), {0, 0, 0, 255});
  constexpr size_t kMiddle = std::size(kBlurWeights) / 2;
  for (size_t i = 0; i < std::size(kBlurWeights); ++i)
    AddShifted(pass, from, radius * (float(i) / kMiddle - 1), kBlurWeights[i]);
  return pass;
}

}  // namespace engine
