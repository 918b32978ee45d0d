// Creates a nine-slice frame from a picture of its upper left corner, by mirroring it.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

// For a mesh of AddNineSlices with its centre, which fills `place`.
void MirrorSlices(engine::UiMesh& mesh, const engine::Rect& place, bool flipX, bool flipY);

class UISliceFlip : public engine::MeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  engine::Setting<bool> flipX{this, "flipX", true}, flipY{this, "flipY", true};
};

}  // namespace ui
