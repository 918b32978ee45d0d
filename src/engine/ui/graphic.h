// The base class of everything that is drawn in a rectangle and may catch pointers.

#pragma once

#include "engine/ui/layout_values.h"
#include "engine/ui/mesh.h"
#include "engine/ui/widget.h"

namespace engine {

class Graphic : public Widget {
 public:
  const engine::Color& Color() const { return color; }
  void SetColor(const engine::Color& value);
  // A colour that its control multiplies with its own.
  const engine::Color& Tint() const { return tint; }
  void SetTint(const engine::Color& value) { tint = value; }
  const MaterialPtr& Material() const { return material; }
  void SetMaterial(MaterialPtr value) { material = std::move(value); }
  // False lets pointers pass to the graphics behind.
  bool IsRaycastTarget() const { return raycastTarget; }
  void SetRaycastTarget(bool value) { raycastTarget = value; }

  // The mesh in the coordinates of its rectangle, including mesh effects. It is rebuilt on request if something has
  // changed.
  const UiMesh& Mesh();
  const Rect& MeshBounds() const { return bounds; }  // bounds of the last Mesh()
  // The texture to which the mesh's first texture coordinates refer.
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

// Modifies the mesh of the graphic on its object. Effects are applied in the order of their addition.
class MeshEffect : public Component {
 public:
  virtual void ModifyMesh(UiMesh& mesh) = 0;
  // Most effects only apply while they are enabled.
  virtual bool IsEffective() const { return IsActiveAndEnabled(); }

 protected:
  void SetVerticesDirty() const;
  void Enabled() override { SetVerticesDirty(); }
  void Disabled() override { SetVerticesDirty(); }
};

}  // namespace engine
