// Something that is drawn in its rectangle and may catch pointers there.

#pragma once

#include "engine/ui/layout_values.h"
#include "engine/ui/mesh.h"
#include "engine/ui/widget.h"

namespace engine {

class Graphic : public Widget {
 public:
  const engine::Color& Color() const { return color; }
  void SetColor(const engine::Color& value);
  // Laid over its own colour by the control that it belongs to.
  const engine::Color& Tint() const { return tint; }
  void SetTint(const engine::Color& value) { tint = value; }
  const MaterialPtr& Material() const { return material; }
  void SetMaterial(MaterialPtr value) { material = std::move(value); }
  // Whether pointers hit it, or what lies behind.
  bool IsRaycastTarget() const { return raycastTarget; }
  void SetRaycastTarget(bool value) { raycastTarget = value; }

  // In the coordinates of its rectangle, after the mesh effects of its object. It is built when somebody asks for it
  // and something has changed.
  const UiMesh& Mesh();
  const Rect& MeshBounds() const { return bounds; }  // of the last Mesh()
  // What the first texture coordinates of the mesh refer to.
  virtual TexturePtr MainTexture() const { return nullptr; }
  void SetVerticesDirty() { dirty = true; }

 protected:
  virtual void BuildMesh(UiMesh& mesh, const Rect& place) const = 0;

 private:
  Setting<engine::Color> color{this, "color", kWhite};
  Setting<MaterialPtr> material{this, "material"};
  Setting<bool> raycastTarget{this, "raycastTarget", true};

  engine::Color tint = kWhite;
  UiMesh mesh;
  Rect builtFor, bounds;
  bool dirty = true;
};

// Changes the mesh of the graphic on its object, after those that were added before it.
class MeshEffect : public Component {
 public:
  virtual void ModifyMesh(UiMesh& mesh) = 0;
  // Most leave the mesh alone while they are switched off.
  virtual bool IsEffective() const { return IsActiveAndEnabled(); }

 protected:
  void SetVerticesDirty() const;
  void Enabled() override { SetVerticesDirty(); }
  void Disabled() override { SetVerticesDirty(); }
};

}  // namespace engine
