// What there is to draw, found in one walk over the scene.

#pragma once

#include <glm/mat4x4.hpp>
#include <vector>

#include "engine/values/rect.h"

namespace engine {

class BackgroundBlur;
class Graphic;
class MeshRenderer;
class ParticleSource;

// A graphic, an effect under a canvas, or a blur of all items before it.
struct CanvasItem {
  Graphic* graphic = nullptr;
  const ParticleSource* effect = nullptr;
  const BackgroundBlur* blur = nullptr;
  glm::mat4 toWorld{1};
  Rect clip;        // what the masks above leave, in units of the screen
  float alpha = 1;  // of the groups above
  int order = 0, layer = 0;
};

struct ModelItem {
  const MeshRenderer* renderer;
  glm::mat4 toWorld;
};

struct SceneSnapshot {
  std::vector<CanvasItem> canvasItems;  // from the back to the front
  std::vector<ModelItem> models;
  std::vector<const ParticleSource*> effects;
};

SceneSnapshot GatherScene();

}  // namespace engine
