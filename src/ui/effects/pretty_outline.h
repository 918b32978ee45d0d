// A round outline: many copies of a text or picture in a circle behind it.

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
