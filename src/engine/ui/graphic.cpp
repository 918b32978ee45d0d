#include "engine/ui/graphic.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {

void Graphic::SetColor(const engine::Color& value) {
  if (value == color.Get()) return;
  color = value;
  SetVerticesDirty();
}

const UiMesh& Graphic::Mesh() {
  const Rect place = Rectangle().Rect();
  if (!dirty && place == builtFor) return mesh;
  dirty = false;
  builtFor = place;
  mesh.clear();
  BuildMesh(mesh, place);
  for (Component* const component : Object().Components()) {
    auto* const effect = dynamic_cast<MeshEffect*>(component);
    if (effect && effect->IsEffective()) effect->ModifyMesh(mesh);
  }
  bounds = BoundsOf(mesh);
  return mesh;
}

void MeshEffect::SetVerticesDirty() const {
  if (auto* const graphic = Object().Get<Graphic>()) graphic->SetVerticesDirty();
}

}  // namespace engine
