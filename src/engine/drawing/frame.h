// A frame's draw calls as plain values: equal frames give the same picture. Colours are premultiplied.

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

// A part of a framebuffer.
struct FramebufferPart {
  GlName framebuffer = 0;
  PixelBox box;
  bool operator==(const FramebufferPart&) const = default;
};

// A picture on the GPU: its texture, and the part that it fills there.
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

// One draw call, which uses the next `count` vertices of its pass.
struct SpriteBatch {
  GlName texture;
  PixelBox clip;
  int count;
  bool subtracts = false;  // subtractive blending
  bool operator==(const SpriteBatch&) const = default;
};

// The values of the model shader's uniforms `light` and `look`.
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

// The values of the model shader's uniform `shadow`. The shadow map consists of squares, each for a range of distances
// from the camera. Near ranges are sharper.
struct ShadowValues {
  std::array<glm::vec4, 3> toSun;    // rows of the sun's view matrix: x and y in metres, and the depth from 0 to 1
  std::array<glm::vec4, 4> squares;  // offset (xy) and scale (z) from the sun's view to the map; farthest distance (w)
  // x: the distance between the samples of a soft edge, in shares of the map; y: metres by which points are moved off
  // their surface; z: the depth of a pixel's width, times the scale of its square.
  glm::vec4 look;
  bool operator==(const ShadowValues&) const = default;
};

// The colour correction of the sprite shader.
struct PictureGrading {
  std::array<glm::vec4, 3> rows;  // of the colour matrix; rows[0].w is the threshold that is subtracted first
  GlName added = 0;               // a picture that is added before; 0: none
  bool operator==(const PictureGrading&) const = default;
};

inline constexpr size_t kMostBones = 64;
// Selects the shader by the number of bones that move a vertex.
enum class Skinning { Rigid, OneBone, Blended };

struct ModelDraw {
  GlName vertexArray;
  int indices;
  GlName texture;  // 0: none
  LookValues look;
  size_t firstBone, bones;  // in Pass::bones; a rigid model has one
  Skinning skinning;
  bool mirrored;
  bool isShaded = false;  // receives shadows
  bool operator==(const ModelDraw&) const = default;
};

// The contents of a target: colours up to white, colours that may be brighter (half floats), or depth only.
enum class PixelFormat { Color, BrightColor, Depth };

// Clears its viewport if `clear` is set, then draws its models and its sprites.
struct Pass {
  GlName framebuffer = 0;
  PixelBox viewport;
  glm::mat4 viewProjection{1};
  std::optional<Color32> clear;
  bool hasDepth = false;
  PixelFormat format = PixelFormat::Color;  // of the framebuffer

  LightValues light{};
  GlName shadowMap = 0;
  ShadowValues shadow{};
  std::vector<ModelDraw> models;
  std::vector<glm::mat3x4> bones;  // transposed, without the last row
  std::vector<SpriteVertex> vertices;
  std::vector<SpriteBatch> batches;
  std::optional<PictureGrading> grading;  // for all sprites
  std::optional<FramebufferPart> copy;    // gets the finished picture, with the mean of a pixel's samples
  bool operator==(const Pass&) const = default;

  // Creates a pass for sprites, whose coordinates are the pixels of the viewport.
  static Pass Flat(GlName framebuffer, const PixelBox& viewport);

  // Returns new vertices, three for each triangle, to be filled by the caller. Joins the last draw call if possible.
  std::span<SpriteVertex> AddSprites(GlName texture, const PixelBox& clip, size_t count, bool subtracts = false);
  // The corners are the lower left, upper left, upper right and lower right one.
  void AddQuad(GlName texture, const PixelBox& clip, const std::array<SpriteVertex, 4>& corners);
  void AddRect(const TextureRegion& picture, const Rect& place, Color32 color);
};

struct Frame {
  std::vector<Pass> passes;
  uint64_t uploads = 0;  // differs if a texture or mesh has changed
  // The opacity of the blurred background with which the last pass begins. At 1 the earlier passes are only drawn again
  // when they change.
  float blur = 0;
  bool operator==(const Frame&) const = default;

  size_t DrawCalls() const;
};

// Tells whether two frames differ only in their last pass, which draws the canvases.
bool HaveSameGround(const Frame& before, const Frame& now);
// Returns an area that contains all differences of two flat passes; none if they are equal.
std::optional<PixelBox> ChangedArea(const Pass& before, const Pass& now);

inline Color32 Premultiplied(const Color& color) { return (color * color.a).WithAlpha(color.a).ToBytes(); }

}  // namespace engine
