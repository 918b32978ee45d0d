// A nine-slice frame from the art of its upper left corner: the other corners and edges mirror it.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

// For the mesh of AddNineSlices with its centre, which fills `place`.
void MirrorSlices(engine::UiMesh& mesh, const engine::Rect& place, bool flipX, bool flipY);

class UISliceFlip : public engine::MeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  engine::Setting<bool> flipX{this, "flipX", true}, flipY{this, "flipY", true};
};

}  // namespace ui
