/*
 * Turns one particle into one textured quad and appends it to a pass. Pictures come from the
 * emitter's texture or, without one, from a small bitmap computed from a formula and kept for the
 * rest of the run. The quad is spanned by the camera's axes, or by the ground's axes for flat
 * emitters, then turned by the particle's angle and scaled by its size. Colours are premultiplied,
 * which lets normal and additive particles share a pass.
 */
#include "engine/drawing/particle_painter.h"

#include <glm/trigonometric.hpp>

namespace engine {
namespace {

// The same side for all shapes; at least 2 is needed, as pixel coordinates are divided by
// kShapeSide - 1.
constexpr int kShapeSide = 96;
constexpr float kAboveGround = 0.02f;

// Falls from 1 at the middle to 0 at distance 1 and stays there: 0.5 gives 0.25. The factors in
// the formulas below shrink the shape by enlarging the distance.
float Falloff(float distance) { return distance < 1 ? (1 - distance) * (1 - distance) : 0; }

// For each ParticleShape, the opacity at a point from (-1, -1) to (1, 1).
constexpr float (*kShapeOpacity[])(glm::vec2) = {
    [](glm::vec2 at) { return 1.5f * Falloff(glm::length(at)); },
    [](glm::vec2 at) { return 3 * Falloff(glm::length(at * glm::vec2(1, 5))); },
    [](glm::vec2 at) { return 1.5f * Falloff(std::abs(glm::length(at) - 0.82f) * 6); },
    [](glm::vec2 at) { return glm::smoothstep(0.f, 0.45f, 1 - glm::length(at)); },
    [](glm::vec2 at) { return 6 * Falloff((std::sqrt(std::abs(at.x)) + std::sqrt(std::abs(at.y))) * 0.95f); },
    [](glm::vec2 at) {
      // A disc of radius 0.96 minus an equal disc moved down by 0.3, which leaves a crescent at
      // the top.
      return glm::smoothstep(0.f, 0.04f, 0.96f - glm::length(at)) *
             glm::smoothstep(0.f, 0.25f, glm::length(at + glm::vec2(0, 0.3f)) - 0.96f);
    },
};

TexturePtr ShapeTexture(ParticleShape shape) {
  static std::array<TexturePtr, std::size(kShapeOpacity)> made;
  // A reference into the static array, so that the assignment at the end fills the slot for later
  // calls.
  TexturePtr& texture = made[size_t(shape)];
  if (texture) return texture;
  const auto bitmap = std::make_shared<Bitmap>("particle", kShapeSide, kShapeSide);
  for (int y = 0; y < kShapeSide; ++y) {
    for (int x = 0; x < kShapeSide; ++x) {
      // Maps pixel 0 to -1 and pixel 95 to 1, so the outermost pixels lie exactly on the shape's
      // border.
      const glm::vec2 at = glm::vec2(x, y) * (2.f / (kShapeSide - 1)) - 1.f;
      bitmap->At(x, y) = kWhite.WithAlpha(kShapeOpacity[size_t(shape)](at)).ToBytes();
    }
  }
  texture = bitmap;
  return texture;
}

}  // namespace

void DrawParticle(GpuCache& cache, Pass& pass, const PixelBox& clip, const Particle& particle,
                  const BillboardAxes& camera) {
  const Emitter& emitter = *particle.emitter;
  const TextureRegion picture =
      cache.Picture(emitter.texture ? emitter.texture : ShapeTexture(emitter.shape), 1).value_or(cache.White());
  // A flat camera belongs to a canvas, where a quad in the ground plane would be seen edge-on.
  const bool lies = emitter.flat && !camera.isFlat;
  const BillboardAxes plane = lies ? BillboardAxes{{1, 0, 0}, {0, 0, 1}} : camera;
  float angle = glm::radians(particle.angle);
  // Turns `across` into the direction of flight as seen in the plane. With angle 0 and a velocity
  // straight up, atan2 gives 90 degrees, so `across` becomes up * size.
  if (emitter.shape == ParticleShape::Spark)
    angle += std::atan2(glm::dot(particle.velocity, plane.up), glm::dot(particle.velocity, plane.right));
  const float cosine = std::cos(angle) * particle.size, sine = std::sin(angle) * particle.size;
  const glm::vec3 across = plane.right * cosine + plane.up * sine, along = plane.up * cosine - plane.right * sine;
  const glm::vec3 middle = particle.position + glm::vec3(0, lies ? kAboveGround : 0, 0);

  Color32 color = Premultiplied(particle.color);
  // Must follow the premultiplication, which would otherwise turn the colour black. Zero alpha
  // hides nothing behind the quad, so its light is only added.
  if (emitter.additive) color.a = 0;
  const auto corner = [&](glm::vec2 share) {
    return SpriteVertex{middle + across * (share.x - 0.5f) + along * (share.y - 0.5f), picture.Map(share), color};
  };
  pass.AddQuad(picture.texture, clip, {corner({0, 0}), corner({0, 1}), corner({1, 1}), corner({1, 0})});
}

}  // namespace engine
