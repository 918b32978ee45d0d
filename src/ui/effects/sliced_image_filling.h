// Shows a nine-slice image up to a boundary, like a gauge. The rest is cut off without distorting the texture.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

// The filling grows from the left or from the bottom. With the value 0, the whole image is drawn.
enum class FillMethod { Horizontal = 1, Vertical = 2 };

// `amount` is limited to 0 to 1; NaN counts as 0.
void FillSlices(engine::UiMesh& vertexes, FillMethod method, float amount);

// Disables itself if the image on the object isn't sliced.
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
