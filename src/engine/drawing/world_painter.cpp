#include "engine/drawing/world_painter.h"

#include <glm/gtc/matrix_access.hpp>

#include "engine/camera/camera.h"
#include "engine/drawing/material_values.h"
#include "engine/drawing/particle_painter.h"
#include "engine/drawing/shadow_squares.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/primitives.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

constexpr float kOutlineUnit = 0.02f;
constexpr float kLeastOutline = 1.1f;  // in pixels; thinner lines break into dots
constexpr Color kDefaultSun{0.62f, 0.59f, 0.53f};
constexpr glm::vec3 kToDefaultSun{0.39f, 0.78f, -0.49f};
constexpr Color kDefaultSky{0.55f, 0.57f, 0.64f}, kDefaultEquator{0.5f, 0.5f, 0.53f};
constexpr Color kDefaultGround{0.36f, 0.34f, 0.33f};

glm::vec4 ToVector(const Color& color) { return {color.r, color.g, color.b, color.a}; }

// Applies the dimming of everything but characters and effects, which close-ups of skills set.
Color AsBackground(const Color& color) {
  constexpr std::string_view kVisibility = "BackgroundVisibility";
  const ShaderValues& global = GlobalShaderValues();
  return global.Has(kVisibility) ? (color * global.Get<float>(kVisibility)).WithAlpha(color.a) : color;
}

bool Sees(const Camera& camera, const Component& component) { return camera.layers >> component.Object().Layer() & 1; }

std::array<Color, 3> AmbientColors(const RenderSettings& settings) {
  if (settings.ambientMode == AmbientMode::Trilight)
    return {settings.ambientSky, settings.ambientEquator, settings.ambientGround};
  if (settings.ambientMode == AmbientMode::Flat)
    return {settings.ambientLight, settings.ambientLight, settings.ambientLight};
  const float intensity = settings.ambientIntensity;
  return {kDefaultSky * intensity, kDefaultEquator * intensity, kDefaultGround * intensity};
}

LightValues LightFor(const Camera& camera) {
  const RenderSettings& settings = SceneLighting();
  const Light* const sun = settings.sun.Get();
  const Color sunColor = !sun ? kDefaultSun : sun->IsActiveAndEnabled() ? sun->color * sun->intensity : kBlack;
  const auto [sky, equator, ground] = AmbientColors(settings);
  const Transform& eye = camera.Object().Transform();
  return {.toSun = {sun ? -sun->Object().Transform().Forward() : kToDefaultSun, 0},
          .sunColor = ToVector(sunColor),
          .sky = ToVector(sky),
          .equator = ToVector(equator),
          .ground = ToVector(ground),
          .eye = {eye.Position(), 1},
          .forward = {eye.Forward(), 0},
          .fogColor = ToVector(settings.fogColor.WithAlpha(settings.fog && settings.fogMode != FogMode::Unset)),
          .fog = {settings.fogStart, 1 / std::max(settings.fogEnd - settings.fogStart, 1e-3f), settings.fogDensity,
                  float(settings.fogMode)}};
}

// Returns the distance from which everything has the colour of the fog.
float FogDistance() {
  const RenderSettings& settings = SceneLighting();
  return settings.fog && settings.fogMode == FogMode::Linear ? settings.fogEnd : std::numeric_limits<float>::max();
}

// Draws the sky as horizontal bands. A corner's colour depends on how steeply the camera looks up or down there.
void AddSky(Pass& pass, const TextureRegion& white, const Camera& camera, const MaterialValues& skybox) {
  constexpr int kBands = 24;
  const Color horizon = skybox.Get("_HorizonColor", Color{0.75f, 0.85f, 0.95f});
  const Color sky = skybox.Get("_SkyColor", Color{0.25f, 0.45f, 0.85f}), ground = skybox.Get("_GroundColor", horizon);
  const glm::vec3 eye = camera.Object().Transform().Position();
  const auto corner = [&](float x, int band) {
    const glm::vec2 share(x, float(band) / kBands);
    const float height = glm::normalize(camera.ViewportToWorld({share, 1}) - eye).y;
    const Color color = Lerp(horizon, height > 0 ? sky : ground, 1 - std::pow(1 - std::abs(height), 4.f));
    return SpriteVertex{{share * pass.viewport.Size(), 0}, white.uv.Min(), AsBackground(color).WithAlpha(1).ToBytes()};
  };
  for (int band = 0; band < kBands; ++band)
    pass.AddQuad(white.texture, pass.viewport,
                 {corner(0, band), corner(0, band + 1), corner(1, band + 1), corner(1, band)});
}

Pass BackgroundPass(GpuCache& cache, const Camera& camera, const FramebufferPart& canvas) {
  Pass pass = Pass::Flat(canvas.framebuffer, canvas.box);
  const MaterialPtr& skybox = SceneLighting().skybox;
  if (camera.background.a >= 1) {
    pass.clear = camera.background.ToBytes();
    if (skybox && camera.projection == Projection::Perspective)
      AddSky(pass, cache.White(), camera, MaterialValues(skybox.get()));
  } else if (camera.background.a > 0) {
    pass.AddRect(cache.White(), Rect::Between({0, 0}, canvas.box.Size()), Premultiplied(camera.background));
  }
  return pass;
}

LookValues LookOf(const MaterialValues& material) {
  const bool flashes = material.ShaderHas("Character"), adds = material.ShaderHas("Additive");
  Color color = material.Get("_BaseColor", kWhite) * (flashes ? kWhite : material.Get("_Color", kWhite));
  color.a = std::clamp(color.a * material.Get("_Alpha", 1.f), 0.f, 1.f);
  const Color flash = flashes ? material.Get("_Color", kBlack) : kBlack;
  return {
      .color = ToVector(flashes ? color : AsBackground(color)),
      .flash = ToVector((flash * flash.a).WithAlpha(material.Get<float>("_Desaturation"))),
      .faceOffsets = {material.Get<float>("_EyeOffsetX"), material.Get<float>("_EyeOffsetY"),
                      material.Get<float>("_MouthOffsetX"), material.Get<float>("_MouthOffsetY")},
      .surface = {material.Get<float>("_EmissionMin"), material.Get<float>("_EmissionMax"),
                  !material.ShaderHas("Unlit"), !adds},
      .cut = {material.Get<float>("_DissolutionLevel"), adds || material.ShaderHas("Transparent") ? 0.01f : 0.5f, 0, 0},
      .tiling = material.Get("_MainTex_ST", glm::vec4(1, 1, 0, 0))};
}

// Replaces a missing or invalid mesh: a box of one unit that stands on the object's position.
const MeshPtr& StandInMesh() {
  static const MeshPtr box =
      std::make_shared<Mesh>(MakeMesh({{.position = {0, 0.5f, 0}, .color = {0.8f, 0.8f, 0.85f}}}));
  return box;
}

// Returns how many units a pixel covers at a place in the world.
float PixelSize(const Pass& pass, const glm::vec3& place) {
  const glm::vec3 up = glm::row(pass.viewProjection, 1);
  const float distance = glm::dot(glm::row(pass.viewProjection, 3), glm::vec4(place, 1));
  return 2 * std::max(distance, 0.f) / (glm::length(up) * pass.viewport.Size().y);
}

bool IsOutOfView(const Bounds& bounds, const glm::mat4& toClip) {
  if (bounds.extents == glm::vec3(0)) return false;  // never calculated
  for (int axis = 0; axis < 3; ++axis) {
    for (const float side : {-1.f, 1.f}) {
      const glm::vec4 plane = glm::row(toClip, 3) + side * glm::row(toClip, axis);
      if (glm::dot(plane, {bounds.center, 1}) + glm::dot(glm::abs(glm::vec3(plane)), bounds.extents) < 0) return true;
    }
  }
  return false;
}

// Vertices whose bone is missing stay at rest.
void AddBones(Pass& pass, const ModelItem& item, const Mesh& mesh, const SkinnedMeshRenderer& skin) {
  for (size_t i = 0; i < mesh.bindPoses.size(); ++i) {
    const SceneObject* const bone = i < skin.bones.size() ? skin.bones[i].Get() : nullptr;
    pass.bones.emplace_back(glm::transpose(bone ? bone->Transform().LocalToWorld() * mesh.bindPoses[i] : item.toWorld));
  }
}

struct SortedDraw {
  bool blends;
  float depth;
  ModelDraw draw;
};

// A model that casts a shadow, even if the camera doesn't see it.
struct Caster {
  ModelDraw draw;
  const ModelItem* rigid;  // null for a model with bones
  const Mesh* mesh;
};

struct WorldModels {
  std::vector<SortedDraw> seen;
  std::vector<Caster> casters;
};

bool ReceivesShadows(const MeshRenderer& renderer, const MaterialValues& material) {
  constexpr std::string_view kSelfShadow = "ENABLE_SELF_SHADOW";  // of characters
  return renderer.receivesShadows && !material.ShaderHas("Unlit") &&
         (!material.ShaderHas("Character") || GlobalShaderValues().Get<float>(kSelfShadow) > 0);
}

void AddModel(WorldModels& models, Pass& pass, GpuCache& cache, const ModelItem& item) {
  const MeshRenderer& renderer = *item.renderer;
  const auto& materials = renderer.SharedMaterials();
  const MaterialValues material(materials.empty() ? nullptr : materials[0].get(), &renderer.properties);
  const MeshPtr& mesh = renderer.mesh && cache.MeshOf(renderer.mesh) ? renderer.mesh : StandInMesh();
  const GpuMesh& uploaded = *cache.MeshOf(mesh);
  const auto* const skin = mesh->boneWeights.empty() ? nullptr : dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
  // Bones may carry vertices anywhere.
  const bool isSeen = skin || !IsOutOfView(mesh->bounds, pass.viewProjection * item.toWorld);
  const bool hasShadows = pass.shadowMap != 0;
  if (!isSeen && !hasShadows) return;
  const LookValues look = LookOf(material);
  if (look.color.a <= 0 || look.cut.x >= 1) return;
  const bool blends = look.color.a < 1 || look.cut.y < 0.5f;
  const bool casts = hasShadows && renderer.castsShadows && !blends && look.surface.z > 0;
  if (!isSeen && !casts) return;

  const size_t firstBone = pass.bones.size();
  if (skin) {
    AddBones(pass, item, *mesh, *skin);
  } else {
    pass.bones.emplace_back(glm::transpose(item.toWorld));
  }
  const auto texture = material.Get("_BaseTexture", material.Get<TexturePtr>("_MainTex"));
  const auto picture = cache.Picture(texture, 1, Sampling::Mipmapped);
  ModelDraw draw{.vertexArray = uploaded.VertexArray(),
                 .indices = uploaded.indices,
                 .texture = picture ? picture->texture : 0,
                 .look = look,
                 .firstBone = firstBone,
                 .bones = pass.bones.size() - firstBone,
                 .skinning = skin ? uploaded.skinning : Skinning::Rigid,
                 .mirrored = glm::determinant(glm::mat3(item.toWorld)) < 0,
                 .isShaded = hasShadows && ReceivesShadows(renderer, material)};
  if (casts) models.casters.push_back({draw, skin ? nullptr : &item, mesh.get()});
  if (!isSeen) return;
  const glm::vec4 middle = item.toWorld * glm::vec4(mesh->bounds.center, 1);
  const float depth = glm::dot(middle - pass.light.eye, pass.light.forward);
  if (std::isnan(depth)) return;
  models.seen.push_back({blends, depth, draw});

  const float outline = material.Get<float>("_OutlineWidth") * kOutlineUnit;
  if (outline <= 0 || look.cut.x > 0) return;  // it would fill the holes of a dissolving model
  draw.look.color = ToVector(material.Get("_OutlineColor", kBlack) * kWhite.WithAlpha(look.color.a));
  draw.look.flash = {0, 0, 0, 0};
  draw.look.cut = {look.cut.x, look.cut.y, std::max(outline, kLeastOutline * PixelSize(pass, middle)), 1};
  draw.isShaded = false;
  models.seen.push_back({blends, depth, draw});
}

// Draws opaque models from front to back, which saves hidden pixels, then blended ones from back to front.
std::vector<Caster> AddModels(Pass& pass, GpuCache& cache, const SceneSnapshot& scene, const Camera& camera) {
  WorldModels models;
  for (const ModelItem& item : scene.models) {
    if (Sees(camera, *item.renderer)) AddModel(models, pass, cache, item);
  }
  std::ranges::stable_sort(models.seen, {}, [](const SortedDraw& one) {
    return std::pair(one.blends, one.blends ? -one.depth : one.depth);
  });
  for (const SortedDraw& one : models.seen) pass.models.push_back(one.draw);
  return std::move(models.casters);
}

void AddShadowPasses(Frame& frame, const Pass& world, const std::vector<Caster>& casters, const ShadowSquares& shadows,
                     const GpuTarget& map) {
  for (const auto& [box, viewProjection] : shadows.squares) {
    Pass pass{.framebuffer = map.Framebuffer(),
              .viewport = box,
              .viewProjection = viewProjection,
              .hasDepth = true,
              .format = PixelFormat::Depth,
              .bones = world.bones};
    for (const auto& [draw, rigid, mesh] : casters) {
      if (!rigid || !IsOutOfView(mesh->bounds, viewProjection * rigid->toWorld)) pass.models.push_back(draw);
    }
    frame.passes.push_back(std::move(pass));
  }
}

// Moves a particle towards the camera by its size, and shrinks it so that it looks the same. There, neither the ground
// nor the body that it strikes cuts it.
void BringForward(Particle& particle, const glm::vec3& eye) {
  const float share = std::min(0.5f, particle.size / std::max(glm::distance(particle.position, eye), 1e-3f));
  particle.position = glm::mix(particle.position, eye, share);
  particle.size *= 1 - share;
}

// Draws particles that lie on the ground first, then from back to front. Additive ones come last and need no order.
void AddEffects(Pass& pass, GpuCache& cache, const SceneSnapshot& scene, const Camera& camera) {
  std::vector<Particle> particles;
  for (const ParticleSource* const effect : scene.effects) {
    if (Sees(camera, *effect)) effect->CollectParticles(particles);
  }
  const auto light =
      std::ranges::stable_partition(particles, [](const Particle& one) { return !one.emitter->additive; });
  std::ranges::stable_sort(particles.begin(), light.begin(), {}, [&pass](const Particle& one) {
    return std::pair(!one.emitter->flat, -glm::dot(one.position, glm::vec3(pass.light.forward)));
  });
  if (camera.projection == Projection::Perspective) {
    for (Particle& particle : particles) {
      if (particle.emitter->inFront) BringForward(particle, pass.light.eye);
    }
  }
  const BillboardAxes axes{camera.Object().Transform().Right(), camera.Object().Transform().Up()};
  for (const Particle& particle : particles) DrawParticle(cache, pass, pass.viewport, particle, axes);
}

}  // namespace

void AddWorldPasses(Frame& frame, GpuCache& cache, const SceneSnapshot& scene, const Camera& camera,
                    const WorldTarget& target) {
  // A camera's depth runs from 0 to 1, that of GL from -1.
  constexpr glm::mat4 kToGlDepth{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 2, 0}, {0, 0, -1, 1}};
  Pass pass{.framebuffer = target.canvas.framebuffer,
            .viewport = target.canvas.box,
            .viewProjection = kToGlDepth * camera.ViewProjection(),
            .hasDepth = true,
            .format = target.format,
            .light = LightFor(camera)};
  const bool hasShadows = target.shadowMap && glm::vec3(pass.light.sunColor) != glm::vec3(0);
  if (hasShadows) pass.shadowMap = target.shadowMap->Picture().texture;
  const std::vector<Caster> casters = AddModels(pass, cache, scene, camera);
  if (hasShadows) {
    const ShadowSquares shadows = DivideShadows(SceneShadows(), camera, pass.light.toSun, FogDistance());
    pass.shadow = shadows.values;
    AddShadowPasses(frame, pass, casters, shadows, *target.shadowMap);
  }
  AddEffects(pass, cache, scene, camera);
  frame.passes.push_back(BackgroundPass(cache, camera, target.canvas));
  frame.passes.push_back(std::move(pass));
}

}  // namespace engine
