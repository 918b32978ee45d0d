#include "engine/ui/outline.h"

#include <utility>

namespace engine {

void Outline::SetEffectColor(const Color& value) {
  effectColor = value;
  SetVerticesDirty();
}

void Outline::SetEffectDistance(glm::vec2 value) {
  effectDistance = value;
  SetVerticesDirty();
}

void Outline::ModifyMesh(UiMesh& mesh) {
  const glm::vec2 d = effectDistance;
  const glm::vec2 corners[] = {{d.x, d.y}, {d.x, -d.y}, {-d.x, d.y}, {-d.x, -d.y}};
  AddCopies(mesh, corners);
}

void Outline::AddCopies(UiMesh& mesh, std::span<const glm::vec2> offsets) const {
  const UiMesh original = std::exchange(mesh, {});
  mesh.reserve(original.size() * (offsets.size() + 1));
  for (const glm::vec2 offset : offsets) {
    for (UiVertex vertex : original) {
      vertex.position += glm::vec3(offset, 0);
      const uint8_t alpha = vertex.color.a;
      vertex.color = effectColor->ToBytes();
      if (useGraphicAlpha) vertex.color.a = static_cast<uint8_t>(vertex.color.a * alpha / 255);
      mesh.push_back(vertex);
    }
  }
  mesh.insert(mesh.end(), original.begin(), original.end());
}

}  // namespace engine
