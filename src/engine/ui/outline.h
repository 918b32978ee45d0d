// Draws outlines and shadows as shifted copies behind a graphic.

#pragma once

#include <span>

#include "engine/ui/graphic.h"

namespace engine {

class Outline : public MeshEffect {
 public:
  const Color& EffectColor() const { return effectColor; }
  void SetEffectColor(const Color& value);
  glm::vec2 EffectDistance() const { return effectDistance; }
  void SetEffectDistance(glm::vec2 value);

  void ModifyMesh(UiMesh& mesh) override;

 protected:
  // Adds a copy for each offset in this order, then the mesh itself on top.
  void AddCopies(UiMesh& mesh, std::span<const glm::vec2> offsets) const;

 private:
  Setting<Color> effectColor{this, "effectColor", Color{0, 0, 0, 0.5f}};
  Setting<glm::vec2> effectDistance{this, "effectDistance", glm::vec2(1, -1)};
  Setting<bool> useGraphicAlpha{this, "useGraphicAlpha", true};
};

}  // namespace engine
