// Everything to be drawn in a frame, collected in one pass over the scene.

#pragma once

#include <glm/mat4x4.hpp>
#include <vector>

#include "engine/values/rect.h"

namespace engine {

class BackgroundBlur;
class Graphic;
class MeshRenderer;
class ParticleSource;

// A graphic, an effect on a canvas, or a blur of all items before it.
struct CanvasItem {
  Graphic* graphic = nullptr;
  const ParticleSource* effect = nullptr;
  const BackgroundBlur* blur = nullptr;
  glm::mat4 toWorld{1};
  Rect clip;        // the visible area within all parent masks, in screen units
  float alpha = 1;  // product of the parent groups' alpha
  int order = 0, layer = 0;
};

struct ModelItem {
  const MeshRenderer* renderer;
  glm::mat4 toWorld;
};

struct SceneSnapshot {
  std::vector<CanvasItem> canvasItems;  // sorted from back to front
  std::vector<ModelItem> models;
  std::vector<const ParticleSource*> effects;
};

SceneSnapshot GatherScene();

}  // namespace engine
