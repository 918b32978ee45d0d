// The picture of a camera with effects. It is drawn apart, in colours brighter than white, and then put on the camera's
// target: graded, and with a glow around its lights.

#pragma once

#include "engine/drawing/gpu.h"

namespace engine {

class CameraEffects;

class CameraPicture {
 public:
  CameraPicture(int width, int height);

  const GpuTarget& Target() const { return world; }
  // Once it is drawn.
  void AddTo(Frame& frame, const CameraEffects& effects, GlName framebuffer, const PixelBox& viewport) const;

 private:
  void AddBloom(Frame& frame, const CameraEffects& effects) const;

  GpuTarget world, bloom, other;
};

}  // namespace engine
