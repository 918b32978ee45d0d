// Recolours a graphic with a gradient of two or four colours.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

struct Color4 {
  engine::Color top = engine::kWhite, bottom = engine::kWhite, left = engine::kWhite, right = engine::kWhite;
};
// Reads one colour for all corners, or { "top": …, "bottom": …, "left": …, "right": … }.
void ReadValue(const engine::Layout& layout, Color4& colors);

class UIGradientImage : public engine::MeshEffect {
 public:
  enum class GradationType {
    AngleVertexColor,  // from the graphic's own colour to the top colour
    AngleSecondColor,  // from the bottom colour to the top colour
    FourColor,         // average of a vertical and a horizontal gradient
    AngleFourColor,
  };

  void SetGradationType(GradationType value);
  void SetAngle(float degrees);  // 0 points up, 90 to the right
  void ChangeColor(const Color4& value);
  float ColorAlpha() const { return colors->top.a; }
  void SetColorAlpha(float alpha);

  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  void BlendTwo(engine::UiMesh& mesh, glm::vec2 up) const;
  void BlendFour(engine::UiMesh& mesh, glm::vec2 up) const;

  engine::Setting<GradationType> useGradationType{this, "useGradationType"};
  engine::Setting<Color4> colors{this, "colors"};
  engine::Setting<float> angle{this, "angle"};
};

}  // namespace ui
