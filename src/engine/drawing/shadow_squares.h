// Divides the map of the sun's shadows: each square shows what the camera sees up to some distance.

#pragma once

#include "engine/drawing/frame.h"

namespace engine {

class Camera;
struct ShadowSettings;

struct ShadowSquares {
  struct Square {
    PixelBox box;
    glm::mat4 viewProjection;
  };
  std::vector<Square> squares;
  ShadowValues values{};
};

// `farthest` is how far from the camera anything can be seen.
ShadowSquares DivideShadows(const ShadowSettings& settings, const Camera& camera, const glm::vec3& toSun,
                            float farthest);
// The side of the map in pixels.
int ShadowMapSize(const ShadowSettings& settings);

}  // namespace engine
