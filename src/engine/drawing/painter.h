// Draws the canvases of the running scene. Where art is missing it shows what is there instead: panels, controls and
// their names.

#pragma once

#include <map>
#include <span>
#include <string>
#include <tuple>

#include "engine/drawing/font.h"
#include "engine/ui/mesh.h"

namespace engine {

class Camera;
class Graphic;
class RectTransform;
class Text;
struct DrawnTexture;
struct RenderTexture;

class Painter {
 public:
  explicit Painter(SDL_Renderer& renderer) : renderer(renderer) {}

  // The world through its cameras, and the canvases over it.
  void DrawScreen();
  // What one camera sees.
  void DrawCamera(const Camera& camera);

 private:
  struct Look {
    float alpha = 1;  // of the groups above
    SDL_Rect clip{};  // what masks above leave, in pixels of the target
    bool isClipped = false;
  };
  struct Line {
    SdlPtr<SDL_Texture> picture;
    uint64_t lastFrame = 0;
  };

  void DrawCanvases(uint32_t layers);
  Look LookOf(const Graphic& graphic) const;
  void Clip(Look& look, const RectTransform& frame) const;
  void Draw(Graphic& graphic);
  void DrawMesh(std::span<const UiVertex> mesh, const Graphic& graphic, float alpha, SDL_Texture* texture = nullptr);
  void DrawPicture(const DrawnTexture& picture, const Graphic& graphic, float alpha);
  bool DrawVector(Graphic& graphic, float alpha);
  void DrawText(Text& text, float alpha);
  void DrawLine(const std::string& line, const TextStyle& style, std::span<const UiVertex> quad, const Graphic& graphic,
                float alpha);
  void DrawStandIn(Graphic& graphic, float alpha);
  void DrawLabel(const std::string& label, SDL_FPoint lowerLeft, int size, float alpha);
  SDL_Texture* Picture(const std::string& line, TextStyle style);
  SDL_FPoint ToPixels(glm::vec2 world) const;
  void ForgetUnused();

  SDL_Renderer& renderer;
  ScreenFont font;
  std::map<std::pair<std::string, TextStyle>, Line> lines;
  uint64_t frame = 0;
  glm::vec2 scale{1};  // pixels for each unit
  float height = 0;
};

}  // namespace engine
