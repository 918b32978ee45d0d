// Divides the shadow map into squares (cascades), each of which covers a range of distances from the camera.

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

// `farthest` is the distance from which fog hides everything.
ShadowSquares DivideShadows(const ShadowSettings& settings, const Camera& camera, const glm::vec3& toSun,
                            float farthest);
// Returns the width and height of the map in pixels.
int ShadowMapSize(const ShadowSettings& settings);

}  // namespace engine
