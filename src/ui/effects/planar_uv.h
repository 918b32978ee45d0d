// Sets texture coordinates by position, so that a pattern covers the whole graphic.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

class UIUV2Create : public engine::MeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  void Enabled() override;

  engine::Setting<bool> customSize{this, "customSize", true};  // if false, one tile covers the graphic
  engine::Setting<glm::vec2> tileSize{this, "tileSize", {200, 200}};
  engine::Setting<bool> uv1{this, "uv1"};  // writes the first set of coordinates instead of the second
  engine::Setting<bool> xRandomOffset{this, "xRandomOffset"}, yRandomOffset{this, "yRandomOffset"};
  glm::vec2 offset{0};
};

}  // namespace ui
