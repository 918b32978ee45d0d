/*
 * Draws the scene through SDL's 2D renderer, which has no depth buffer, so the order of drawing
 * decides what hides what. DrawModels fills the camera's rectangle with its background and lets
 * Gather walk the object tree, where AddSides collects the box sides that face the camera. The
 * sides are sorted from far to near, cut at the near plane by Visible, projected and drawn as
 * triangle fans. They stay in world space until then, because corners behind the camera can't be
 * projected sensibly.
 */
#include "engine/drawing/models.h"

#include <algorithm>
#include <functional>
#include <glm/geometric.hpp>

#include "engine/camera/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/scene_world.h"

namespace engine {
namespace {

constexpr Color kPlain{0.62f, 0.66f, 0.74f};
constexpr Bounds kStanding{{0, 0.5f, 0}, glm::vec3(0.5f)};
const glm::vec3 kToLight = glm::normalize(glm::vec3(0.4f, 0.8f, -0.5f));

struct Side {
  std::vector<glm::vec3> corners;  // in the world
  Color color = kPlain;
  float depth = 0;  // of its farthest corner, so that the ground lies behind what stands on it
};

// The renderer's own property wins over its materials, of which the first with a color counts;
// entries may be null.
Color ColorOf(const MeshRenderer& model) {
  constexpr std::string_view kColor = "_Color";
  if (model.properties.Has(kColor)) return model.properties.Get<Color>(kColor);
  for (const auto& material : model.SharedMaterials()) {
    if (material && material->Has(kColor)) return material->Get<Color>(kColor);
  }
  return kPlain;
}

void AddSides(const MeshRenderer& model, const Camera& camera, std::vector<Side>& sides) {
  const Transform &place = model.Object().Transform(), &eye = camera.Object().Transform();
  const auto [center, half] = model.mesh ? model.mesh->bounds : kStanding;
  const Color color = ColorOf(model);
  for (const int axis : {0, 1, 2}) {
    for (const float way : {-1.f, 1.f}) {
      glm::vec3 out(0), across(0), up(0);
      // For axis 0 and way -1 this gives out (-1, 0, 0), across (0, 1, 0) and up (0, 0, 1).
      out[axis] = way, across[(axis + 1) % 3] = 1, up[(axis + 2) % 3] = 1;
      const auto corner = [&](float x, float y) {
        return place.TransformPoint(center + half * (out + across * x + up * y));
      };
      const glm::vec3 turned = place.TransformDirection(out);
      const bool isParallel = camera.projection == Projection::Orthographic;
      // Skips sides seen from behind or edge-on. In perspective the line of sight runs from the
      // eye to the middle of the side; in a parallel projection it is the same everywhere.
      if (glm::dot(turned, isParallel ? eye.Forward() : corner(0, 0) - eye.Position()) >= 0) continue;

      // The corners go around the rim, as Visible and the triangle fan need neighbours to share an
      // edge.
      Side side{{corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)}};
      const float light = std::max(0.f, glm::dot(turned, kToLight));
      // A side turned straight up has a light of about 0.78 and so 88% of its color; one turned
      // away from the light keeps 45%.
      side.color = (color * (0.45f + 0.55f * light)).WithAlpha(color.a);
      for (const glm::vec3& end : side.corners) side.depth = std::max(side.depth, camera.WorldToViewport(end).z);
      sides.push_back(std::move(side));
    }
  }
}

void Gather(const SceneObject& object, const Camera& camera, std::vector<Side>& sides) {
  // An inactive object hides its children too, while a wrong layer or a disabled renderer hides
  // just its own model.
  if (!object.IsActive()) return;
  const auto* const model = (camera.layers >> object.Layer()) & 1 ? object.Get<MeshRenderer>() : nullptr;
  if (model && model->IsEnabled()) AddSides(*model, camera, sides);
  for (const SceneObject* const child : object.Children()) Gather(*child, camera, sides);
}

// What lies in front of the camera.
std::vector<glm::vec3> Visible(const std::vector<glm::vec3>& corners, const Camera& camera) {
  std::vector<glm::vec3> visible;
  for (size_t i = 0; i < corners.size(); ++i) {
    const glm::vec3 &from = corners[i], &to = corners[(i + 1) % corners.size()];
    const float before = camera.WorldToViewport(from).z - camera.nearPlane;
    const float behind = camera.WorldToViewport(to).z - camera.nearPlane;
    if (before >= 0) visible.push_back(from);
    // The edge crosses the near plane, so the crossing becomes a corner: with 3 before and -1
    // behind it lies at 3 / 4 of the way. A side with one corner cut off gets five corners.
    if ((before < 0) != (behind < 0)) visible.push_back(glm::mix(from, to, before / (before - behind)));
  }
  return visible;
}

}  // namespace

void DrawModels(SDL_Renderer& renderer, const Camera& camera) {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(&renderer, &width, &height);
  const Rect& part = camera.viewport;
  // The viewport counts from the bottom but SDL from the top: the lower half of 600 pixels has
  // YMax 0.5 and starts at 300.
  const SDL_Rect place{int(part.x * float(width)), int((1 - part.YMax()) * float(height)),
                       int(part.width * float(width)), int(part.height * float(height))};
  SDL_RenderSetClipRect(&renderer, &place);
  const Color32 background = camera.background.ToBytes();
  SDL_SetRenderDrawBlendMode(&renderer, SDL_BLENDMODE_BLEND);
  SDL_SetRenderDrawColor(&renderer, background.r, background.g, background.b, background.a);
  SDL_RenderFillRect(&renderer, &place);

  std::vector<Side> sides;
  for (const auto& root : SceneWorld::Current().roots) {
    if (!root->IsDestroyed()) Gather(*root, camera, sides);
  }
  std::ranges::sort(sides, std::greater(), &Side::depth);
  for (const Side& side : sides) {
    const Color32 color = side.color.ToBytes();
    std::vector<SDL_Vertex> shape;
    for (const glm::vec3& corner : Visible(side.corners, camera)) {
      const glm::vec3 seen = camera.WorldToViewport(corner);
      shape.push_back({{float(place.x) + seen.x * float(place.w), float(place.y) + (1 - seen.y) * float(place.h)},
                       {color.r, color.g, color.b, color.a},
                       {0, 0}});
    }
    std::vector<int> fan;
    // Four corners give the triangles 0 1 2 and 0 2 3. Fewer than three corners give none, and the
    // side is left out.
    for (int i = 2; i < int(shape.size()); ++i) fan.insert(fan.end(), {0, i - 1, i});
    if (!fan.empty())
      SDL_RenderGeometry(&renderer, nullptr, shape.data(), int(shape.size()), fan.data(), int(fan.size()));
  }
  SDL_RenderSetClipRect(&renderer, nullptr);
}

}  // namespace engine
