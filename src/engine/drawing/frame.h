// All that the GPU is to draw, as plain values: two equal frames give the same picture. Colours are premultiplied.

#pragma once

#include <array>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <optional>
#include <span>
#include <vector>

#include "engine/values/color.h"
#include "engine/values/rect.h"

namespace engine {

using GlName = uint32_t;

// Whole pixels from the lower left corner of a target.
struct PixelBox {
  int x = 0, y = 0, width = 0, height = 0;
  bool operator==(const PixelBox&) const = default;

  static PixelBox Nearest(const Rect& pixels);
  glm::vec2 Size() const { return {width, height}; }
  PixelBox Within(const PixelBox& limit) const;
};

// Where a picture is on the GPU.
struct TextureRegion {
  GlName texture = 0;
  Rect uv{0, 0, 1, 1};

  glm::vec2 Map(glm::vec2 share) const { return uv.Min() + uv.Size() * share; }
};

struct SpriteVertex {
  glm::vec3 position;
  glm::vec2 uv;
  Color32 color;
  float desaturation = 0;
  bool operator==(const SpriteVertex&) const = default;
};

// One draw call: the next `count` vertices.
struct SpriteBatch {
  GlName texture;
  PixelBox clip;
  int count;
  bool subtracts = false;  // its colours from those behind
  bool operator==(const SpriteBatch&) const = default;
};

// The uniforms `light` and `look` of the model shader.
struct LightValues {
  glm::vec4 toSun, sunColor, sky, equator, ground;
  glm::vec4 eye, forward;
  glm::vec4 fogColor;  // w: 1 if there is fog
  glm::vec4 fog;       // start, 1 / length, density, FogMode
  bool operator==(const LightValues&) const = default;
};
struct LookValues {
  glm::vec4 color;        // straight alpha
  glm::vec4 flash;        // w: desaturation
  glm::vec4 faceOffsets;  // eyes, mouth
  glm::vec4 surface;      // least and most emission, 1 if lit, 1 if it hides what is behind it
  glm::vec4 cut;          // dissolution, least texture alpha, outline width, 1 for the outline itself
  glm::vec4 tiling;       // scale and offset of the texture
  bool operator==(const LookValues&) const = default;
};

// The uniform `shadow` of the model shader. The sun's view is drawn in squares: sharper ones for what is nearer to the
// camera.
struct ShadowValues {
  std::array<glm::vec4, 3> toSun;    // rows: metres across and up as the sun sees them, and the share of its depth
  std::array<glm::vec4, 4> squares;  // offset and scale from there to the map, and how far from the camera it serves
  // Between the samples of an edge, in shares of the map; metres above the surface; the depth that a pixel's width has,
  // times the scale of its square.
  glm::vec4 look;
  bool operator==(const ShadowValues&) const = default;
};

// What the sprite shader does to a picture's colours.
struct PictureGrading {
  std::array<glm::vec4, 3> rows;  // of a matrix for them; the first one ends with the threshold that they must exceed
  GlName added = 0;               // a picture that is added before, if any
  bool operator==(const PictureGrading&) const = default;
};

inline constexpr size_t kMostBones = 64;
// How many bones move a vertex; each kind has its shader.
enum class Skinning { Rigid, OneBone, Blended };

struct ModelDraw {
  GlName vertexArray;
  int indices;
  GlName texture;  // 0: none
  LookValues look;
  size_t firstBone, bones;  // in Pass::bones; a rigid model has one
  Skinning skinning;
  bool mirrored;
  bool isShaded = false;  // by the shadows of others
  bool operator==(const ModelDraw&) const = default;
};

// What the pixels of a target hold: colours up to white or far brighter ones, or only their depth.
enum class PixelFormat { Color, BrightColor, Depth };

// Clears its viewport if it has a colour, draws its models, then its sprites.
struct Pass {
  GlName framebuffer = 0;
  PixelBox viewport;
  glm::mat4 viewProjection{1};
  std::optional<Color32> clear;
  bool hasDepth = false;
  PixelFormat format = PixelFormat::Color;  // of its framebuffer

  LightValues light{};
  GlName shadowMap = 0;
  ShadowValues shadow{};
  std::vector<ModelDraw> models;
  std::vector<glm::mat3x4> bones;  // transposed, without the last row
  std::vector<SpriteVertex> vertices;
  std::vector<SpriteBatch> batches;
  std::optional<PictureGrading> grading;  // of the pictures that its sprites show
  bool operator==(const Pass&) const = default;

  // One whose coordinates are the pixels of its viewport.
  static Pass Flat(GlName framebuffer, const PixelBox& viewport);

  // Room for triangles, three vertices each. They join the last draw call if they can.
  std::span<SpriteVertex> AddSprites(GlName texture, const PixelBox& clip, size_t count, bool subtracts = false);
  // Lower left, upper left, upper right, lower right.
  void AddQuad(GlName texture, const PixelBox& clip, const std::array<SpriteVertex, 4>& corners);
  void AddRect(const TextureRegion& picture, const Rect& place, Color32 color);
};

struct Frame {
  std::vector<Pass> passes;
  uint64_t uploads = 0;  // differs if a texture or mesh has changed
  // How much of the other passes is hidden by their blurred picture, with which the last one begins. It keeps them: if
  // they don't change, they needn't be drawn again.
  float blur = 0;
  bool operator==(const Frame&) const = default;

  size_t DrawCalls() const;
};

// Whether they differ in the last pass at most: the flat one of the canvases, which covers the screen.
bool HaveSameGround(const Frame& before, const Frame& now);
// The part in which two flat passes differ, or more; none if they are equal.
std::optional<PixelBox> ChangedArea(const Pass& before, const Pass& now);

inline Color32 Premultiplied(const Color& color) { return (color * color.a).WithAlpha(color.a).ToBytes(); }

}  // namespace engine
