// Content that is laid out at one size and scaled to fit its parent, so an icon's marks keep their proportions:
//
//   { "@part": "face", "@style": "iconFace", "@stack": [ … ] }

#pragma once

#include "engine/ui/layout_pass.h"
#include "engine/ui/widget.h"

namespace common {

class ScaledFace : public engine::Widget, public engine::LayoutController {
 public:
  void Arrange(engine::Axis axis) override;
};

}  // namespace common
