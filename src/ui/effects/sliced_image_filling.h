// Gives a nine-sliced image a fill amount: what lies beyond the boundary is cut away, corners included, and the rest
// keeps its texture.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

// The fill grows from the left or from the bottom. Without a method (0) an image is drawn whole.
enum class FillMethod { Horizontal = 1, Vertical = 2 };

// `amount` is kept between 0 and 1; what is no number counts as 0.
void FillSlices(engine::UiMesh& vertexes, FillMethod method, float amount);

// Switches itself off beside an image that isn't sliced.
class SlicedImageFilling : public engine::MeshEffect {
 public:
  void SetFillMethod(FillMethod value);
  void SetFillAmount(float value);

  void ModifyMesh(engine::UiMesh& mesh) override { FillSlices(mesh, fillMethod, fillAmount); }

 protected:
  void Created() override;

 private:
  engine::Setting<FillMethod> fillMethod{this, "fillMethod"};
  engine::Setting<float> fillAmount{this, "fillAmount", 1};
};

}  // namespace ui
