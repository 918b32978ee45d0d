/*
 * Renders a model on the CPU. Draw() builds a mesh for each part, turns it towards the viewer and
 * chooses a scale, then fills the triangles into a canvas with a depth for each sample. The canvas
 * has twice the width and height of the picture; Rasterize() brings it to the final size before it
 * is laid over the backdrop. From AsSeen() on, x points to the viewer's right and larger z is
 * nearer.
 */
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

constexpr int kSamples = 2;  // for each pixel in both directions
constexpr int kPartTextureSide = 256;
constexpr float kOutlineWidth = 0.011f;
constexpr glm::vec3 kOutlineColor{0.1f, 0.08f, 0.14f};
// The bone of all primitives. Round shapes with a bone have enough sides for close-ups.
constexpr const char* kBone = "figure";

// x and y are in samples from the lower left corner; z points to the viewer.
struct ModelCorner {
  glm::vec3 place{0}, color{0};
  glm::vec2 uv{0};
};
using ModelTriangle = std::array<ModelCorner, 3>;

// Colours and depths of the samples, with row 0 at the bottom. Depths start at the lowest float,
// so the first surface at a sample is drawn whatever its z.
class ModelCanvas {
 public:
  ModelCanvas(int width, int height)
      : pixels("model", width, height), nearest(pixels.pixels.size(), std::numeric_limits<float>::lowest()) {}

  void Fill(const ModelTriangle& triangle, const Bitmap* texture) {
    const glm::vec3 &a = triangle[0].place, ab = triangle[1].place - a, ac = triangle[2].place - a;
    // Twice the area, with a sign that depends on the winding. Dividing by it makes the shares of
    // inner points positive for both windings, which matters because AsSeen() mirrors the mesh.
    // Triangles seen edge-on are skipped, as they would divide by almost zero.
    const float area = ab.x * ac.y - ab.y * ac.x;
    if (std::abs(area) < 1e-6f) return;
    const glm::vec3 low = a + glm::min(glm::min(ab, ac), 0.f), high = a + glm::max(glm::max(ab, ac), 0.f);
    // Test this first: coordinates may be too large for an integer, or no numbers.
    const bool isVisible = high.x >= 0 && high.y >= 0 && low.x < float(pixels.width) && low.y < float(pixels.height);
    if (!isVisible) return;
    // The casts are in range because the box overlaps the canvas and is cut to it here.
    const int left = int(std::max(low.x, 0.f)), right = int(std::min(high.x, float(pixels.width - 1)));
    const int bottom = int(std::max(low.y, 0.f)), top = int(std::min(high.y, float(pixels.height - 1)));

    // Barycentric coordinates and depth change linearly along a row.
    const float stepB = ac.y / area, stepC = -ab.y / area, stepDepth = ab.z * stepB + ac.z * stepC;
    // Samples are tested at their centres, hence the 0.5. With corners (0,0), (4,0) and (0,4) the
    // area is 16, and the first sample has the shares 0.125 for b and c. One column further b has
    // 0.375, as stepB is 4 / 16, while c stays the same.
    for (int y = bottom; y <= top; ++y) {
      const float x = float(left) + 0.5f - a.x, up = float(y) + 0.5f - a.y;
      float ofB = (x * ac.y - up * ac.x) / area, ofC = (ab.x * up - ab.y * x) / area;
      float depth = a.z + ab.z * ofB + ac.z * ofC;
      size_t at = size_t(y) * size_t(pixels.width) + size_t(left);
      for (int column = left; column <= right; ++column, ++at, ofB += stepB, ofC += stepC, depth += stepDepth) {
        // At equal depth the earlier triangle stays.
        if (ofB >= 0 && ofC >= 0 && ofB + ofC <= 1 && depth > nearest[at])
          Plot(at, depth, {1 - ofB - ofC, ofB, ofC}, triangle, texture);
      }
    }
  }

  const Bitmap& Pixels() const { return pixels; }

 private:
  void Plot(size_t at, float depth, const glm::vec3& shares, const ModelTriangle& triangle, const Bitmap* texture) {
    const auto& [a, b, c] = triangle;
    const glm::vec3 lit = a.color * shares.x + b.color * shares.y + c.color * shares.z;
    Color color{lit.x, lit.y, lit.z};
    if (texture) {
      // Keeps the index inside the texture: at 256 pixels a coordinate of 1 becomes 255.97 and
      // reads column 255, not 256. Coordinates outside 0 to 1 repeat the edge.
      const glm::vec2 uv = glm::clamp(a.uv * shares.x + b.uv * shares.y + c.uv * shares.z, 0.f, 0.9999f);
      const Color texel =
          Color::From(texture->At(int(uv.x * float(texture->width)), int(uv.y * float(texture->height))));
      // Leaves before the depth is stored, so that surfaces behind a hole in the texture still
      // show, even if they are drawn later.
      if (texel.a < 0.5f) return;
      color = color * texel.WithAlpha(1);
    }
    nearest[at] = depth;
    pixels.pixels[at] = color.ToBytes();
  }

  // Must be declared before `nearest`, whose size the constructor takes from it.
  Bitmap pixels;
  std::vector<float> nearest;
};

// Blends from ground to sky light by the normal's y and adds the sun. The sun's share reaches 0
// only at a dot product of -0.25, so its light wraps a little around the shape. A normal straight
// up gets about 0.66 + 0.52 * 0.74 = 1.04 of red.
glm::vec3 LightOn(const glm::vec3& normal) {
  constexpr glm::vec3 kToSun{-0.4f, 0.67f, 0.62f}, kSun{0.52f, 0.48f, 0.4f};
  constexpr glm::vec3 kSky{0.66f, 0.66f, 0.76f}, kGround{0.5f, 0.44f, 0.5f};
  return glm::mix(kGround, kSky, normal.y / 2 + 0.5f) + kSun * std::max(0.f, glm::dot(normal, kToSun) * 0.8f + 0.2f);
}

// Models look along +z towards the viewer, so their right is the viewer's left.
Mesh AsSeen(const ModelTexture::Part& part, const glm::quat& rotation) {
  // The only bone has the name that ReadValue() gives to the primitives; with another name
  // MakeMesh() would throw.
  Mesh mesh = MakeMesh(part.primitives, {{kBone}});
  const auto turned = [&rotation](const glm::vec3& v) { return rotation * v * glm::vec3(-1, 1, 1); };
  std::ranges::transform(mesh.vertices, mesh.vertices.begin(), turned);
  std::ranges::transform(mesh.normals, mesh.normals.begin(), turned);
  // The turn moves the vertices out of the old bounds, and Draw() frames the model by them.
  mesh.RecalculateBounds();
  return mesh;
}

// Draws back faces as the dark outline of a slightly enlarged model.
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
    // The backdrop's alpha is kept, so where it is transparent the figure is cut off too.
    ground.pixels[i] = Lerp(behind, front, front.a).WithAlpha(behind.a).ToBytes();
  }
}

}  // namespace

ModelTexture::ModelTexture(std::string name, int width, int height, const Layout& description)
    : Texture(std::move(name), width, height) {
  description["model"].Read(parts);
  ReadIfGiven(description, "backdrop", backdrop);
  ReadIfGiven(description, "middle", middle);
  // The key "width" is the visible width of the model, not the texture's width in pixels.
  ReadIfGiven(description, "width", metres);
  ReadIfGiven(description, "turn", turn);
}

Bitmap ModelTexture::Draw(int pixelWidth, int pixelHeight) const {
  const glm::quat rotation = RotationFromAngles({0, turn, 0});
  std::vector<Mesh> meshes;
  for (const Part& part : parts) meshes.push_back(AsSeen(part, rotation));

  // The middle is turned and mirrored like the vertices, so that it stays on the same spot of the
  // model.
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
    // The lower limit keeps the scale finite for a model without extent. The bounds don't include
    // the outline, for which the margin leaves room.
    shown = std::max({most.x - least.x, most.y - least.y, 1e-3f}) * kMargin;
  }

  const glm::vec2 size = glm::vec2(pixelWidth, pixelHeight) * float(kSamples);
  // The shorter side shows `shown`, and a longer one shows more around it. For 448 x 448 pixels
  // and a width of 1.1 the canvas has 896 samples a side, the scale is about 814.5, and the origin
  // lies 0.55 left of and below the centre.
  const float scale = std::min(size.x, size.y) / shown;
  const glm::vec3 origin = centre - glm::vec3(size / scale / 2.f, 0);
  ModelCanvas canvas(int(size.x), int(size.y));
  for (size_t i = 0; i < parts.size(); ++i) {
    // Part textures are read at a fixed size, whatever the picture's. A texture that Rasterize()
    // can't turn into pixels leaves the part with its vertex colours.
    const auto texture =
        parts[i].texture ? Rasterize(*parts[i].texture, kPartTextureSide, kPartTextureSide) : std::nullopt;
    DrawMesh(canvas, meshes[i], texture ? &*texture : nullptr, origin, scale);
  }
  // The canvas is a Bitmap, for which Rasterize() returns pixels, so the result is used without a
  // test.
  Bitmap figure = *Rasterize(canvas.Pixels(), pixelWidth, pixelHeight);
  auto ground = backdrop ? Rasterize(*backdrop, pixelWidth, pixelHeight) : std::nullopt;
  if (!ground) return figure;
  DrawOver(*ground, figure);
  return *std::move(ground);
}

void ReadValue(const Layout& layout, ModelTexture::Part& part) {
  layout["primitives"].Read(part.primitives);
  // Replaces bone names from the layout, which the mesh of a picture lacks.
  for (Primitive& primitive : part.primitives) primitive.bone = kBone;
  ReadIfGiven(layout, "texture", part.texture);
}

}  // namespace engine
