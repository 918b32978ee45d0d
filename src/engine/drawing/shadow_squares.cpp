#include "engine/drawing/shadow_squares.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/camera/camera.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

std::vector<float> SharesOfDistance(const ShadowSettings& settings) {
  if (settings.cascades >= 4)
    return {settings.cascade4Split[0], settings.cascade4Split[1], settings.cascade4Split[2], 1};
  if (settings.cascades >= 2) return {settings.cascade2Split, 1};
  return {1};
}

struct Sphere {
  glm::vec3 middle;
  float radius;
};

// Returns a sphere around the visible part between two distances. Its radius is the same for every direction of the
// camera, otherwise the shadows would flicker as it turns.
Sphere AroundView(const Camera& camera, float from, float to) {
  std::array<glm::vec3, 8> corners;
  for (size_t i = 0; i < corners.size(); ++i)
    corners[i] = camera.ViewportToWorld({i & 1 ? 1 : 0, i & 2 ? 1 : 0, i & 4 ? to : from});
  glm::vec3 middle(0);
  for (const glm::vec3& corner : corners) middle += corner / float(corners.size());
  float radius = 0;
  for (const glm::vec3& corner : corners) radius = std::max(radius, glm::distance(corner, middle));
  return {middle, std::ceil(radius * 8) / 8};
}

}  // namespace

int ShadowMapSize(const ShadowSettings& settings) { return 512 << std::clamp(settings.resolution, 0, 3); }

ShadowSquares DivideShadows(const ShadowSettings& settings, const Camera& camera, const glm::vec3& toSun,
                            float farthest) {
  const float reach = std::min({settings.distance, camera.farPlane.Get(), farthest});
  const glm::vec3 forward = -glm::normalize(toSun);
  const glm::vec3 right =
      glm::normalize(glm::cross(std::abs(forward.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0), forward));
  const glm::vec3 up = glm::cross(forward, right);
  const glm::vec3 eye = camera.Object().Transform().Position();
  const float depth = 2 * reach + settings.nearPlaneOffset;
  const float nearest = glm::dot(forward, eye) - reach - settings.nearPlaneOffset;

  ShadowSquares divided;
  ShadowValues& values = divided.values;
  values.toSun = {glm::vec4(right, 0), glm::vec4(up, 0), glm::vec4(forward, -nearest) / depth};
  const auto shares = SharesOfDistance(settings);
  const int perRow = shares.size() > 1 ? 2 : 1, size = ShadowMapSize(settings), side = size / perRow;
  values.look = {settings.quality == ShadowQuality::All ? 0.75f / float(size) : 0, 0.03f, 1 / (float(size) * depth), 0};
  float from = camera.nearPlane;
  for (size_t i = 0; i < shares.size(); ++i) {
    const float to = std::max(from, reach * shares[i]);
    const auto [middle, radius] = AroundView(camera, from, to);
    // Move the square by whole pixels only, otherwise the shadows' edges would crawl as the camera moves.
    const float pixel = 2 * radius / float(side);
    const glm::vec2 at = glm::floor(glm::vec2(glm::dot(right, middle), glm::dot(up, middle)) / pixel) * pixel;
    const glm::ivec2 corner = glm::ivec2(int(i) % perRow, int(i) / perRow) * side;
    const float scale = 1 / (pixel * float(size));
    values.squares[i] = {(glm::vec2(corner) + float(side) / 2) / float(size) - at * scale, scale, to};
    const glm::vec4 rows[] = {glm::vec4(right, -at.x) / radius,
                              glm::vec4(up, -at.y) / radius,
                              2.f * values.toSun[2] - glm::vec4(0, 0, 0, 1),
                              {0, 0, 0, 1}};
    divided.squares.push_back(
        {{corner.x, corner.y, side, side}, glm::transpose(glm::mat4(rows[0], rows[1], rows[2], rows[3]))});
    from = to;
  }
  return divided;
}

}  // namespace engine
