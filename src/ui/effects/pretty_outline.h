// A smooth outline, made of many copies in a circle behind a text or picture.

#pragma once

#include "engine/ui/outline.h"

namespace ui {

class PrettyOutline : public engine::Outline {
 public:
  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  engine::Setting<int> copyCount{this, "copyCount", 16};
};

}  // namespace ui
