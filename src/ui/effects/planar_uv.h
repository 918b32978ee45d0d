// Lays texture coordinates flat over a graphic's bounds, for patterns.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

class UIUV2Create : public engine::MeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  void Enabled() override;

  engine::Setting<bool> customSize{this, "customSize", true};  // else one tile covers the graphic
  engine::Setting<glm::vec2> tileSize{this, "tileSize", {200, 200}};
  engine::Setting<bool> uv1{this, "uv1"};  // write the first set instead of the second
  engine::Setting<bool> xRandomOffset{this, "xRandomOffset"}, yRandomOffset{this, "yRandomOffset"};
  glm::vec2 offset{0};
};

}  // namespace ui
