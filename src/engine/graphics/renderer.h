// Shows a model at the place of its object.

#pragma once

#include "engine/graphics/material.h"
#include "engine/graphics/primitives.h"
#include "engine/scene/component.h"
#include "engine/scene/exposed.h"
#include "engine/ui/layout_values.h"

namespace engine {

class Renderer : public Component {
 public:
  // Returns the materials themselves: a change affects all renderers that use them.
  const std::vector<MaterialPtr>& SharedMaterials() const { return own.empty() ? shared : own; }
  void SetMaterials(std::vector<MaterialPtr> materials);
  // Returns copies for this renderer alone, created by the first call. Their names end in " (Instance)".
  const std::vector<MaterialPtr>& Materials();

  ShaderValues properties;  // override the materials' values
  bool castsShadows = true, receivesShadows = true;

 private:
  std::vector<MaterialPtr> shared, own;
  Exposed<std::vector<MaterialPtr>> materialsField{this, "materials", shared};
  Exposed<bool> castsShadowsField{this, "castsShadows", castsShadows};
};

class MeshRenderer : public Renderer {
 public:
  MeshPtr mesh;  // null is drawn as a box of one unit

 private:
  Exposed<MeshPtr> meshField{this, "mesh", mesh};
};

// A model whose mesh follows the bones of a skeleton.
class SkinnedMeshRenderer : public MeshRenderer {
 public:
  // Finds the objects that are named like the bones of its mesh, at or below `root`.
  void BindBones(SceneObject& root);

  std::vector<Weak<SceneObject>> bones;  // in the order of the bind poses
};

}  // namespace engine
