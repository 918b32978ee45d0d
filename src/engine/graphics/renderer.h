// Shows a model at the place of its object.

#pragma once

#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/component.h"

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
};

class MeshRenderer : public Renderer {
 public:
  MeshPtr mesh;
};

// Its mesh follows the bones of a skeleton.
class SkinnedMeshRenderer : public MeshRenderer {
 public:
  std::vector<Weak<SceneObject>> bones;
};

}  // namespace engine
