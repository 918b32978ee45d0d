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
  // As they were given: a change shows on all who use them.
  const std::vector<MaterialPtr>& SharedMaterials() const { return own.empty() ? shared : own; }
  void SetMaterials(std::vector<MaterialPtr> materials);
  // Copies for this renderer alone, made when they are first asked for. Their names end in " (Instance)".
  const std::vector<MaterialPtr>& Materials();

  ShaderValues properties;  // laid over the values of its materials
  bool castsShadows = true, receivesShadows = true;

 private:
  std::vector<MaterialPtr> shared, own;
  Exposed<std::vector<MaterialPtr>> materialsField{this, "materials", shared};
  Exposed<bool> castsShadowsField{this, "castsShadows", castsShadows};
};

class MeshRenderer : public Renderer {
 public:
  MeshPtr mesh;  // without one it is a box of one unit that stands on its position

 private:
  Exposed<MeshPtr> meshField{this, "mesh", mesh};
};

// Its mesh follows the bones of a skeleton.
class SkinnedMeshRenderer : public MeshRenderer {
 public:
  // Finds the objects that are named like the bones of its mesh, at or below `root`.
  void BindBones(SceneObject& root);

  std::vector<Weak<SceneObject>> bones;  // in the order of the bind poses
};

}  // namespace engine
