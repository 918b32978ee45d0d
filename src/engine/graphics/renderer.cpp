/*
 * Gives a renderer its own copies of shared materials on demand, and ties a skinned mesh to the
 * objects that serve as its bones.
 */
#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"

namespace engine {

void Renderer::SetMaterials(std::vector<MaterialPtr> materials) {
  shared = std::move(materials);
  // Drops the old copies, so that the next Materials() call copies the new ones.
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

void SkinnedMeshRenderer::BindBones(SceneObject& root) {
  bones.clear();
  if (!mesh) return;
  // Each name adds one entry, so indices match those of boneNames.
  for (const auto& name : mesh->boneNames) bones.emplace_back(root.Name() == name ? &root : root.FindRecursively(name));
}

}  // namespace engine
