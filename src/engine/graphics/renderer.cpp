#include "engine/graphics/renderer.h"

namespace engine {

void Renderer::SetMaterials(std::vector<MaterialPtr> materials) {
  shared = std::move(materials);
  own.clear();
}

const std::vector<MaterialPtr>& Renderer::Materials() {
  if (!own.empty()) return own;
  for (const auto& material : shared) {
    const auto copy = material ? std::make_shared<Material>(*material) : nullptr;
    if (copy) copy->name += " (Instance)";
    own.push_back(copy);
  }
  return own;
}

}  // namespace engine
