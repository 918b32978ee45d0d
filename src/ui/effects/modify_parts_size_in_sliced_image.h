// Sets the size of the centre or the borders of a nine-slice image.

#pragma once

#include <glm/vec2.hpp>

#include "engine/ui/graphic.h"

namespace engine {
class Image;
}

namespace ui {

enum class PartsSize {
  OriginalCenterSize = 0,  // the centre keeps its size in the texture
  SpecifyCenterSize = 1,
  SpecifyOuterSize = 2,  // sets the thickness of all borders
};

// These functions ignore meshes without nine filled slices.
void SetCenterSize(engine::UiMesh& vertexes, glm::vec2 size);
void SetOuterSize(engine::UiMesh& vertexes, glm::vec2 thickness);
glm::vec2 OriginalCenterSize(const engine::UiMesh& vertexes, glm::vec2 textureSize);

// Applies even while the component is disabled.
class ModifyPartsSizeInSlicedImage : public engine::MeshEffect {
 public:
  ModifyPartsSizeInSlicedImage();
  ~ModifyPartsSizeInSlicedImage() override;

  void SetParts(PartsSize mode, glm::vec2 value);  // OriginalCenterSize ignores the value

  bool IsEffective() const override { return true; }
  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  engine::Ref<engine::Image> targetImage{this, "targetImage", engine::OnSelf};
  engine::Setting<PartsSize> size{this, "size"};
  engine::Setting<glm::vec2> centerSizeValue{this, "centerSizeValue"}, outerSizeValue{this, "outerSizeValue"};
};

}  // namespace ui
