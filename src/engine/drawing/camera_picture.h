// Draws a camera with smooth edges or post-processing: the world goes to a separate target, which may have several
// samples for each pixel and colours brighter than white. It is then copied to the camera's target with bloom and
// colour grading.

#pragma once

#include "engine/drawing/gpu.h"

namespace engine {

class CameraEffects;

class CameraPicture {
 public:
  CameraPicture(int width, int height, PixelFormat format, int samples);

  // Returns what the passes that draw the world draw into.
  FramebufferPart Canvas() const;
  // Adds the passes that copy the world to the camera's own target. Call it after adding those that draw the world.
  // `effects` may be null.
  void AddTo(Frame& frame, const CameraEffects* effects, GlName framebuffer, const PixelBox& viewport) const;

 private:
  void AddBloom(Frame& frame, const CameraEffects& effects) const;

  GpuTarget world, bloom, other;
  std::optional<GpuSamples> samples;
};

}  // namespace engine
