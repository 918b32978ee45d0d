// The GLSL sources, without their version line. frame.h describes the uniforms.

#pragma once

namespace engine::shaders {

// Passes a sprite's corner on without lighting. `place` packs two things for the fragment shader:
// xy is the position in the texture, z the share of grey. The locations must match the attributes
// of the sprite's vertex buffer. Where a buffer gives only three coordinates, GL sets w to 1, so
// that the matrix can move the point.
inline constexpr const char* kSpriteVertex = R"(
layout(location = 0) in vec4 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in float desaturation;
uniform mat4 viewProjection;
out vec3 place;
out vec4 tint;

void main() {
  gl_Position = viewProjection * position;
  place = vec3(uv, desaturation);
  tint = color;
})";

// Multiplies the texture by the tint, then mixes in grey by place.z; the three weights add up to
// 1, so white stays white. With GRADED, the texture's colour first loses grading[0].w from its
// strongest channel, and the others shrink in proportion; 0.001 prevents a division by zero. With
// nothing taken off, (2, 1, 0) is cut to (1, 1, 0), scaled to (1, 0.5, 0), and mixed to (1, 0.8,
// 0) before the grading matrix. Without GRADED the macro leaves the colour alone. BRIGHT raises
// added light of peak 1 by half.
inline constexpr const char* kSpriteFragment = R"(
uniform sampler2D picture;
in vec3 place;
in vec4 tint;
out vec4 result;
#ifdef GRADED
uniform vec4 grading[3];
uniform sampler2D second;
vec4 Graded(vec4 color) {
#ifdef ADDS
  color.rgb += texture(second, place.xy).rgb;
#endif
  float peak = max(max(color.r, color.g), max(color.b, 0.001));
  float left = max(0.0, peak - grading[0].w);
  color.rgb *= left / peak;
  // Between colours that are cut at white, which look hot, and those that keep their hue.
  color.rgb = mix(min(color.rgb, 1.0), color.rgb / max(1.0, left), 0.4);
  return vec4(dot(grading[0].rgb, color.rgb), dot(grading[1].rgb, color.rgb), dot(grading[2].rgb, color.rgb), color.a);
}
#else
#define Graded(color) color
#endif

void main() {
  result = Graded(texture(picture, place.xy)) * tint;
#ifdef BRIGHT
  float peak = max(max(result.r, result.g), result.b);
  if (tint.a == 0.0) result.rgb *= 1.0 + 0.5 * peak * peak;  // added light
#endif
  result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.3, 0.59, 0.11))), place.z);
})";

// Names the slots of the uniform arrays for both model shaders, so an index changed here must
// change where the arrays are filled. Several values share a vec4: look[3] holds two emissions,
// IS_LIT and HIDES. The four shadow squares take shadow[3] to shadow[6], so a fifth would overlap
// EDGE and its neighbours in shadow[7]. INSIDE marks the same variables in both stages.
inline constexpr const char* kModelCommon = R"(
uniform vec4 light[9];
uniform vec4 look[6];
#define TO_SUN light[0].xyz
#define SUN_COLOR light[1].rgb
#define SKY light[2].rgb
#define EQUATOR light[3].rgb
#define GROUND light[4].rgb
#define EYE light[5].xyz
#define FORWARD light[6].xyz
#define FOG_COLOR light[7]
#define FOG light[8]
#define COLOR look[0]
#define FLASH look[1].rgb
#define DESATURATION look[1].w
#define FACE_OFFSETS look[2]
#define EMISSION look[3].xy
#define IS_LIT look[3].z
#define HIDES look[3].w
#define DISSOLUTION look[4].x
#define LEAST_ALPHA look[4].y
#define OUTLINE_WIDTH look[4].z
#define IS_OUTLINE look[4].w
#define TILING look[5]
uniform vec4 shadow[8];
#define TO_SUN_VIEW(row) shadow[row]
#define SQUARE(i) shadow[3 + i]
#define EDGE shadow[7].x
#define ABOVE_SURFACE shadow[7].y
#define PIXEL_DEPTH shadow[7].z
// With several samples, a pixel's middle may lie outside the triangle, where the colours of a narrow one are far off.
#ifdef SAMPLED
#define INSIDE centroid
#else
#define INSIDE
#endif
)";

// Light is computed for each vertex: software GL pays for every instruction of a pixel.
inline constexpr const char* kModelVertex = R"(
layout(location = 0) in vec4 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec3 uvAndFace;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 boneIndices;
layout(location = 5) in vec4 boneWeights;
uniform mat4 viewProjection;
uniform mat3x4 bones[64];
INSIDE out vec4 tint;
out vec3 place;  // in the texture, and the distance from the camera
out vec3 local;
#ifdef BRIGHT
INSIDE out float shine;  // how far its light exceeds white
#endif
#ifdef SHADED
out vec3 sunPlace;
INSIDE out vec3 shade;  // what is left of the colour without the sun
#endif

void main() {
#ifdef RIGID
  mat3x4 skin = bones[0];
#elif defined(ONE_BONE)
  mat3x4 skin = bones[int(boneIndices.x)];
#else
  mat3x4 skin = bones[int(boneIndices.x)] * boneWeights.x + bones[int(boneIndices.y)] * boneWeights.y +
                bones[int(boneIndices.z)] * boneWeights.z + bones[int(boneIndices.w)] * boneWeights.w;
#endif
  vec3 facing = normalize(vec4(normal, 0.0) * skin);
  vec3 world = position * skin + facing * OUTLINE_WIDTH;
  vec3 ray = normalize(world - EYE);
  // Otherwise outlines would show in dots where a model's parts touch.
  if (IS_OUTLINE > 0.0) world += ray * OUTLINE_WIDTH * 2.0;
  gl_Position = viewProjection * vec4(world, 1.0);

  vec3 ambient = mix(EQUATOR, facing.y > 0.0 ? SKY : GROUND, abs(facing.y));
  float sun = max(0.0, dot(facing, TO_SUN) * 0.8 + 0.2);
  float rim = 1.0 - abs(dot(facing, ray));
  float isLit = uvAndFace.z == 3.0 ? 0.0 : IS_LIT;
  vec3 lit = mix(vec3(1.0), ambient + SUN_COLOR * sun, isLit) + mix(EMISSION.x, EMISSION.y, rim);
  tint = mix(color * vec4(lit, 1.0), vec4(1.0), IS_OUTLINE) * COLOR;

  vec2 offset = uvAndFace.z == 1.0 ? FACE_OFFSETS.xy : uvAndFace.z == 2.0 ? FACE_OFFSETS.zw : vec2(0.0);
  place = vec3(uvAndFace.xy * TILING.xy + TILING.zw + offset, dot(world - EYE, FORWARD));
  local = position.xyz;
#ifdef BRIGHT
  // A small light on a model needs more than a large one to be noticed.
  shine = IS_OUTLINE == 1.0 ? 0.0 : uvAndFace.z == 3.0 ? 1.0 : (1.0 - IS_LIT) * 0.25;
#endif
#ifdef SHADED
  vec4 above = vec4(world + facing * ABOVE_SURFACE, 1.0);
  sunPlace = vec3(dot(TO_SUN_VIEW(0), above), dot(TO_SUN_VIEW(1), above), dot(TO_SUN_VIEW(2), above));
  shade = (lit - SUN_COLOR * sun * isLit) / max(lit, 0.001);
#endif
})";

inline constexpr const char* kModelFragment = R"(
uniform sampler2D picture;
INSIDE in vec4 tint;
in vec3 place;
in vec3 local;
out vec4 result;
#ifdef BRIGHT
INSIDE in float shine;
#endif
#ifdef SHADED
uniform highp sampler2DShadow second;
in vec3 sunPlace;
INSIDE in vec3 shade;

float Sunlight() {
  int i = 0;
  while (i < 4 && place.z > SQUARE(i).w) ++i;
  if (i == 4) return 1.0;
  vec3 at = vec3(sunPlace.xy * SQUARE(i).z + SQUARE(i).xy, sunPlace.z - PIXEL_DEPTH / SQUARE(i).z);
  if (EDGE == 0.0) return texture(second, at);
  vec3 side = vec3(EDGE, -EDGE, 0.0);
  return (texture(second, at + side.xxz) + texture(second, at + side.xyz) + texture(second, at + side.yxz) +
          texture(second, at + side.yyz)) * 0.25;
}
#endif

void main() {
  vec4 color = tint;
#ifdef SHADED
  color.rgb *= mix(shade, vec3(1.0), Sunlight());
#endif
#ifdef TEXTURED
  vec4 texel = texture(picture, place.xy);
  if (texel.a < LEAST_ALPHA) discard;
  color.rgb *= mix(texel.rgb / max(texel.a, 0.004), vec3(1.0), IS_OUTLINE);
  color.a *= LEAST_ALPHA > 0.1 ? 1.0 : texel.a;
#endif
#ifdef DISSOLVES
  float grain = fract(sin(dot(floor(local * 24.0 + 0.37), vec3(12.9, 78.2, 37.7))) * 437.5);
  if (grain < DISSOLUTION) discard;
  color.rgb += vec3(1.0, 0.6, 0.2) * step(grain, DISSOLUTION * 1.2);
#endif
#ifndef DEPTH_ONLY
  color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), DESATURATION) + FLASH;
#ifdef BRIGHT
  // Lit surfaces end at white. Lights go beyond it, bright ones the most.
  float peak = min(max(max(color.r, color.g), color.b), 1.0);
  color.rgb = min(color.rgb, 1.0 + EMISSION.y) * (1.0 + shine * pow(peak, 4.0));
#else
  color.rgb = min(color.rgb, 1.0);
#endif
  float depth = place.z * FOG.z;
  float fog = FOG.w < 1.5 ? (place.z - FOG.x) * FOG.y : 1.0 - exp(FOG.w < 2.5 ? -depth : -depth * depth);
  color.rgb = mix(color.rgb, FOG_COLOR.rgb * HIDES, clamp(fog, 0.0, 1.0) * FOG_COLOR.w);
  result = vec4(color.rgb * color.a, color.a * HIDES);
#endif
})";

}  // namespace engine::shaders
