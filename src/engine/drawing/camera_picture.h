// Draws a camera with post-processing: the world goes to a separate target, whose colours may be brighter than white,
// and is then copied to the camera's target with bloom and colour grading.

#pragma once

#include "engine/drawing/gpu.h"

namespace engine {

class CameraEffects;

class CameraPicture {
 public:
  CameraPicture(int width, int height);

  const GpuTarget& Target() const { return world; }
  // Adds the passes that copy Target() to the camera's own target. Call it after adding those that draw the world.
  void AddTo(Frame& frame, const CameraEffects& effects, GlName framebuffer, const PixelBox& viewport) const;

 private:
  void AddBloom(Frame& frame, const CameraEffects& effects) const;

  GpuTarget world, bloom, other;
};

}  // namespace engine
