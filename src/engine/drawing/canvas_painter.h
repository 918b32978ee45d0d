// Turns the graphics of canvases into the sprites of a flat pass.

#pragma once

#include "engine/drawing/gpu_cache.h"
#include "engine/drawing/scene_snapshot.h"
#include "engine/ui/mesh.h"

namespace engine {

class CanvasPainter {
 public:
  // The pass's viewport shows `units`.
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
  glm::vec2 scale;  // pixels for each unit

  // Of the item that is being drawn; the axes in pixels.
  glm::vec2 origin{0}, right{1, 0}, up{0, 1};
  PixelBox clip;
  Color tint = kWhite;
  float desaturation = 0;
  bool adds = false;                      // light, instead of covering what is behind
  bool subtracts = false;                 // takes it away
  mutable Color32 lastColor, lastTinted;  // neighbouring vertices mostly have one colour
};

}  // namespace engine
