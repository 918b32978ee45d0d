#include "ui/effects/image_flip.h"

#include <span>

#include "ui/effects/vertex_util.h"

namespace ui {
namespace {

// A corner of the quad, moved to the right or down by twice the quad's size.
struct Corner {
  size_t vertex;
  bool right = false, down = false;
};

constexpr Corner kCopyRight[] = {{3}, {4}, {5, true}, {2}, {0, true}, {1, true}};
constexpr Corner kCopyBelow[] = {{0}, {2, false, true}, {1, false, true}, {5}, {3, false, true}, {4}};
constexpr Corner kCopyBelowRight[] = {{4}, {5, true}, {3, false, true}, {2, false, true}, {0, true}, {1, true, true}};

void AddCopy(engine::UiMesh& vertexes, std::span<const Corner> corners, glm::vec2 size) {
  for (const auto& corner : corners) {
    auto vertex = vertexes[corner.vertex];
    vertex.position.x += corner.right ? 2 * size.x : 0;
    vertex.position.y -= corner.down ? 2 * size.y : 0;
    vertexes.push_back(vertex);
  }
}

}  // namespace

void AddMirrorImages(engine::UiMesh& vertexes, Mirror mirror) {
  if (vertexes.size() < 6) return;
  const auto area = GetRect(vertexes);
  const bool right = mirror != Mirror::Vertical, below = mirror != Mirror::Horizontal;
  if (right) AddCopy(vertexes, kCopyRight, area.Size());
  if (below) AddCopy(vertexes, kCopyBelow, area.Size());
  if (right && below) AddCopy(vertexes, kCopyBelowRight, area.Size());

  // The picture with its mirror images has twice the size: shrink it to the image's rectangle.
  for (auto& vertex : vertexes) {
    auto& place = vertex.position;
    if (right) place.x = (place.x + area.x) / 2;
    if (below) place.y = (place.y + area.YMax()) / 2;
    place.z = 0;
  }
}

}  // namespace ui
