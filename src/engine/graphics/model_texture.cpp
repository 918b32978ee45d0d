#include "engine/graphics/model_texture.h"

#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>

#include "engine/graphics/image_file.h"
#include "engine/scene/transform.h"
#include "engine/ui/layout_values.h"

namespace engine {
namespace {

constexpr int kSamples = 2;  // for each pixel, in each direction
constexpr int kPartTextureSide = 512;
constexpr float kOutlineWidth = 0.011f;
constexpr glm::vec3 kOutlineColor{0.1f, 0.08f, 0.14f};

// x and y count in samples from the lower left corner, z towards the viewer.
struct ModelCorner {
  glm::vec3 place{0}, color{0};
  glm::vec2 uv{0};
};
using ModelTriangle = std::array<ModelCorner, 3>;

class ModelCanvas {
 public:
  ModelCanvas(int width, int height)
      : pixels("model", width, height), nearest(pixels.pixels.size(), std::numeric_limits<float>::lowest()) {}

  void Fill(const ModelTriangle& triangle, const Bitmap* texture) {
    const glm::vec3 &a = triangle[0].place, &b = triangle[1].place, &c = triangle[2].place;
    const float area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    if (std::abs(area) < 1e-6f) return;
    const glm::vec3 low = glm::max(glm::min(a, glm::min(b, c)), 0.f);
    const glm::vec3 high = glm::min(glm::max(a, glm::max(b, c)), glm::vec3(pixels.width - 1, pixels.height - 1, 0));
    for (int y = int(low.y); y <= int(high.y) && high.y >= 0; ++y) {
      for (int x = int(low.x); x <= int(high.x) && high.x >= 0; ++x) {
        const glm::vec2 at(float(x) + 0.5f, float(y) + 0.5f);
        const float ofB = ((at.x - a.x) * (c.y - a.y) - (at.y - a.y) * (c.x - a.x)) / area;
        const float ofC = ((b.x - a.x) * (at.y - a.y) - (b.y - a.y) * (at.x - a.x)) / area;
        if (ofB >= 0 && ofC >= 0 && ofB + ofC <= 1) Plot(x, y, {1 - ofB - ofC, ofB, ofC}, triangle, texture);
      }
    }
  }

  const Bitmap& Pixels() const { return pixels; }

 private:
  void Plot(int x, int y, const glm::vec3& shares, const ModelTriangle& triangle, const Bitmap* texture) {
    const auto mixed = [&](auto ModelCorner::* value) {
      return triangle[0].*value * shares.x + triangle[1].*value * shares.y + triangle[2].*value * shares.z;
    };
    const float depth = mixed(&ModelCorner::place).z;
    float& before = nearest[size_t(y) * size_t(pixels.width) + size_t(x)];
    if (depth <= before) return;
    const glm::vec3 lit = mixed(&ModelCorner::color);
    Color color{lit.x, lit.y, lit.z};
    if (texture) {
      const glm::vec2 uv =
          glm::clamp(mixed(&ModelCorner::uv), 0.f, 0.9999f) * glm::vec2(texture->width, texture->height);
      const Color texel = Color::From(texture->At(int(uv.x), int(uv.y)));
      if (texel.a < 0.5f) return;
      color = color * texel.WithAlpha(1);
    }
    before = depth;
    pixels.At(x, y) = color.ToBytes();
  }

  Bitmap pixels;
  std::vector<float> nearest;
};

glm::vec3 LightOn(const glm::vec3& normal) {
  constexpr glm::vec3 kToSun{-0.4f, 0.67f, 0.62f}, kSun{0.52f, 0.48f, 0.4f};
  constexpr glm::vec3 kSky{0.66f, 0.66f, 0.76f}, kGround{0.5f, 0.44f, 0.5f};
  return glm::mix(kGround, kSky, normal.y / 2 + 0.5f) + kSun * std::max(0.f, glm::dot(normal, kToSun) * 0.8f + 0.2f);
}

// Models look along z, so what is at their right is at the viewer's left.
Mesh AsSeen(const ModelTexture::Part& part, const glm::quat& rotation) {
  Mesh mesh = MakeMesh(part.primitives);
  const auto turned = [&rotation](const glm::vec3& v) { return rotation * v * glm::vec3(-1, 1, 1); };
  std::ranges::transform(mesh.vertices, mesh.vertices.begin(), turned);
  std::ranges::transform(mesh.normals, mesh.normals.begin(), turned);
  mesh.RecalculateBounds();
  return mesh;
}

// What faces away shows only as the dark rim of a slightly larger model.
void DrawMesh(ModelCanvas& canvas, const Mesh& mesh, const Bitmap* texture, const glm::vec3& origin, float scale) {
  std::vector<ModelCorner> body, rim;
  for (size_t i = 0; i < mesh.vertices.size(); ++i) {
    const Color color = Color::From(mesh.colors[i]);
    body.push_back({(mesh.vertices[i] - origin) * scale,
                    glm::vec3(color.r, color.g, color.b) * LightOn(mesh.normals[i]), mesh.uv[0][i]});
    rim.push_back({(mesh.vertices[i] + mesh.normals[i] * kOutlineWidth - origin) * scale, kOutlineColor});
  }
  for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
    const auto a = size_t(mesh.triangles[i]), b = size_t(mesh.triangles[i + 1]), c = size_t(mesh.triangles[i + 2]);
    const bool facesAway = mesh.normals[a].z + mesh.normals[b].z + mesh.normals[c].z < 0;
    const auto& corners = facesAway ? rim : body;
    canvas.Fill({corners[a], corners[b], corners[c]}, facesAway ? nullptr : texture);
  }
}

void DrawOver(Bitmap& ground, const Bitmap& figure) {
  for (size_t i = 0; i < ground.pixels.size(); ++i) {
    const Color behind = Color::From(ground.pixels[i]), front = Color::From(figure.pixels[i]);
    ground.pixels[i] = Lerp(behind, front, front.a).WithAlpha(behind.a).ToBytes();
  }
}

}  // namespace

ModelTexture::ModelTexture(std::string name, int width, int height, const Layout& description)
    : Texture(std::move(name), width, height) {
  description["model"].Read(parts);
  ReadIfGiven(description, "backdrop", backdrop);
  ReadIfGiven(description, "middle", middle);
  ReadIfGiven(description, "width", metres);
  ReadIfGiven(description, "turn", turn);
}

Bitmap ModelTexture::Draw(int pixelWidth, int pixelHeight) const {
  const glm::quat rotation = RotationFromAngles({0, turn, 0});
  std::vector<Mesh> meshes;
  for (const Part& part : parts) meshes.push_back(AsSeen(part, rotation));

  glm::vec3 centre = rotation * middle * glm::vec3(-1, 1, 1);
  float shown = metres;
  if (metres == 0) {
    glm::vec3 least(std::numeric_limits<float>::max()), most(std::numeric_limits<float>::lowest());
    for (const Mesh& mesh : meshes) {
      least = glm::min(least, mesh.bounds.center - mesh.bounds.extents);
      most = glm::max(most, mesh.bounds.center + mesh.bounds.extents);
    }
    constexpr float kMargin = 1.1f;
    centre = (least + most) / 2.f;
    shown = std::max({most.x - least.x, most.y - least.y, 1e-3f}) * kMargin;
  }

  const glm::vec2 size = glm::vec2(pixelWidth, pixelHeight) * float(kSamples);
  const float scale = std::min(size.x, size.y) / shown;
  const glm::vec3 origin = centre - glm::vec3(size / scale / 2.f, 0);
  ModelCanvas canvas(int(size.x), int(size.y));
  for (size_t i = 0; i < parts.size(); ++i) {
    const auto texture =
        parts[i].texture ? Rasterize(*parts[i].texture, kPartTextureSide, kPartTextureSide) : std::nullopt;
    DrawMesh(canvas, meshes[i], texture ? &*texture : nullptr, origin, scale);
  }
  Bitmap figure = *Rasterize(canvas.Pixels(), pixelWidth, pixelHeight);
  auto ground = backdrop ? Rasterize(*backdrop, pixelWidth, pixelHeight) : std::nullopt;
  if (!ground) return figure;
  DrawOver(*ground, figure);
  return *std::move(ground);
}

void ReadValue(const Layout& layout, ModelTexture::Part& part) {
  layout["primitives"].Read(part.primitives);
  ReadIfGiven(layout, "texture", part.texture);
}

}  // namespace engine
