// Converts the graphics of canvases to sprites for the renderer's 2D pass.

#pragma once

#include "engine/drawing/gpu_cache.h"
#include "engine/drawing/scene_snapshot.h"
#include "engine/ui/mesh.h"

namespace engine {

class CanvasPainter {
 public:
  // `units` is the size that the pass's viewport shows.
  CanvasPainter(GpuCache& cache, Pass& pass, glm::vec2 units)
      : cache(cache), pass(pass), scale(pass.viewport.Size() / units), clip(pass.viewport) {}

  void Draw(const CanvasItem& item);
  void Draw(const DrawnTexture& shapes);

 private:
  void SetTransform(const glm::mat4& toWorld);
  void DrawGraphic(Graphic& graphic, const Rect& clipInUnits);
  void DrawStandIn(const Graphic& graphic);
  void DrawMesh(const UiMesh& mesh, const TextureRegion& picture);
  void DrawGlyphs(const UiMesh& mesh);
  glm::vec2 ToPixels(glm::vec2 local) const { return origin + right * local.x + up * local.y; }
  SpriteVertex Corner(glm::vec2 pixel, glm::vec2 uv, Color32 color) const;

  GpuCache& cache;
  Pass& pass;
  glm::vec2 scale;  // pixels per unit

  // The current item's origin and axes, in pixels.
  glm::vec2 origin{0}, right{1, 0}, up{0, 1};
  PixelBox clip;
  Color tint = kWhite;
  float desaturation = 0;
  bool adds = false;                      // additive blending
  bool subtracts = false;                 // subtractive blending
  mutable Color32 lastColor, lastTinted;  // cached, as neighbouring vertices often have equal colours
};

}  // namespace engine
