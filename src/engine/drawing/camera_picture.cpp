/*
 * Renders in stages by adding passes to a frame: the world is shrunk into `bloom`, blurred back
 * and forth between `bloom` and `other`, and finally copied to the target with its colours graded.
 * AddTo must follow the passes that draw into Canvas. Without effects it adds a plain copy.
 */
#include "engine/drawing/camera_picture.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/drawing/blur_passes.h"
#include "engine/graphics/lighting.h"

namespace engine {
namespace {

constexpr int kBloomHeight = 180;  // the picture height for which CameraEffects::bloomRadius is given

PictureGrading Grading(const glm::mat3& colors, float threshold, GlName added) {
  // GLM stores columns, so the transposed matrix yields the rows; the first one also carries the
  // threshold.
  const glm::mat3 rows = glm::transpose(colors);
  return {{glm::vec4(rows[0], threshold), glm::vec4(rows[1], 0), glm::vec4(rows[2], 0)}, added};
}

glm::mat3 ColorsOf(const CameraEffects& effects) {
  if (!effects.colorGrading) return glm::mat3(1);
  const glm::mat3 hue(glm::rotate(glm::mat4(1), glm::radians(effects.hue), glm::vec3(1)));
  const glm::mat3 gray = glm::outerProduct(glm::vec3(1), glm::vec3(0.3f, 0.59f, 0.11f));
  // Applied from the right: the hue turns about the grey axis, then saturation 0 gives the
  // luminance and 1 leaves the colour as it is.
  return effects.brightness * (gray * (1 - effects.saturation) + glm::mat3(effects.saturation)) * hue;
}

}  // namespace

CameraPicture::CameraPicture(int width, int height, PixelFormat format, int samples)
    : world(width, height, format),
      bloom(ShrunkSize(world).x, ShrunkSize(world).y, format),
      other(bloom.Box().width, bloom.Box().height, format) {
  if (samples > 1) this->samples.emplace(world, samples);
}

FramebufferPart CameraPicture::Canvas() const { return samples ? samples->Whole() : world.Whole(); }

void CameraPicture::AddBloom(Frame& frame, const CameraEffects& effects) const {
  Pass lights = ShrinkPass(world, bloom);
  lights.grading = Grading(glm::mat3(effects.bloomIntensity), effects.bloomThreshold, 0);
  frame.passes.push_back(std::move(lights));
  const glm::vec2 size = bloom.Box().Size();
  // Without a first small blur, the samples of a wide one would be seen as stripes.
  for (int i = 0; i <= effects.bloomIteration; ++i) {
    // In shares of the height: with a bloomRadius of 3, round 2 has 2 * 3 / 180 = 1/30. The
    // horizontal pass multiplies this by height / width to blur equally far.
    const float radius = std::max(float(i), 0.33f) * float(effects.bloomRadius) / kBloomHeight;
    frame.passes.push_back(BlurPass(bloom, other, {radius * size.y / size.x, 0}));
    frame.passes.push_back(BlurPass(other, bloom, {0, radius}));
  }
}

void CameraPicture::AddTo(Frame& frame, const CameraEffects* effects, GlName framebuffer,
                          const PixelBox& viewport) const {
  // Must come before the bloom passes are added, while the last pass is still the one that drew
  // the world; its samples are merged into the texture read below.
  if (samples) frame.passes.back().copy = world.Whole();
  Pass pass = Pass::Flat(framebuffer, viewport);
  if (effects) {
    if (effects->bloom) AddBloom(frame, *effects);
    pass.grading = Grading(ColorsOf(*effects), 0, effects->bloom ? bloom.Picture().texture : 0);
  }
  pass.AddRect(world.Picture(), Rect::Between({0, 0}, viewport.Size()), kWhite.ToBytes());
  frame.passes.push_back(std::move(pass));
}

}  // namespace engine
