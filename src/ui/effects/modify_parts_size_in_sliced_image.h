// Decides how a nine-sliced image shares its room between centre and borders.

#pragma once

#include <glm/vec2.hpp>

#include "engine/ui/graphic.h"

namespace engine {
class Image;
}

namespace ui {

enum class PartsSize {
  OriginalCenterSize = 0,  // the centre keeps the size it has in the texture
  SpecifyCenterSize = 1,
  SpecifyOuterSize = 2,  // all borders get a thickness
};

// These leave alone what does not have nine filled slices.
void SetCenterSize(engine::UiMesh& vertexes, glm::vec2 size);
void SetOuterSize(engine::UiMesh& vertexes, glm::vec2 thickness);
glm::vec2 OriginalCenterSize(const engine::UiMesh& vertexes, glm::vec2 textureSize);

// Works even while it is switched off.
class ModifyPartsSizeInSlicedImage : public engine::MeshEffect {
 public:
  ModifyPartsSizeInSlicedImage();
  ~ModifyPartsSizeInSlicedImage() override;

  void SetParts(PartsSize mode, glm::vec2 value);  // the original size needs no value

  bool IsEffective() const override { return true; }
  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  engine::Ref<engine::Image> targetImage{this, "targetImage", engine::OnSelf};
  engine::Setting<PartsSize> size{this, "size"};
  engine::Setting<glm::vec2> centerSizeValue{this, "centerSizeValue"}, outerSizeValue{this, "outerSizeValue"};
};

}  // namespace ui
