// Draws the running scene: the world through its cameras, and the canvases over it. See docs/drawing.md.

#pragma once

#include "engine/drawing/camera_picture.h"
#include "engine/drawing/gl_context.h"
#include "engine/drawing/gpu_cache.h"
#include "engine/graphics/render_texture.h"

namespace engine {

class Camera;
struct SceneSnapshot;

class Painter {
 public:
  // Returns the installed painter. Without one, the call creates a painter without a display.
  static Painter& Current();
  // Destroys the current painter and its context, which must happen before another context is made.
  static void Release();
  static void Install(std::unique_ptr<GlContext> context);

  explicit Painter(std::unique_ptr<GlContext> context);

  // Collects the whole screen's draw calls, and resizes Screen() to that size.
  Frame BuildScreen(int width, int height);
  // Draws the area that differs from the last frame. Returns false if nothing differs.
  bool Submit(Frame frame);
  const GpuTarget& Screen() const { return *screen; }
  void ForgetLastFrame() { last.reset(); }
  void Finish() { gpu.Finish(); }
  bool IsSoftware() const { return gpu.isSoftware; }

  // Draws the camera's view over the pixels of its target.
  void DrawIntoTarget(const Camera& camera);

 private:
  void AddCamera(Frame& frame, const SceneSnapshot& scene, const Camera& camera, const GpuTarget& target);
  // Returns Frame::blur.
  float AddCanvases(Frame& frame, const SceneSnapshot& scene, uint32_t layers, const GpuTarget& target);
  const GpuTarget* ShadowMap();
  TextureRegion AddBlurredCopy(Frame& frame, const GpuTarget& target, float amount);
  Bitmap DrawShapes(const DrawnTexture& shapes, int width, int height);
  void BeginFrame(bool waitsForModels);

  std::unique_ptr<GlContext> context;  // destroyed after the members below
  Gpu gpu;
  GpuCache cache;
  std::unique_ptr<GpuTarget> screen;  // keeps the last frame; a window's buffers may lose it
  std::map<std::pair<int, int>, std::array<std::unique_ptr<GpuTarget>, 2>> blurTargets;  // by size
  std::map<std::tuple<int, int, PixelFormat, int>, std::unique_ptr<CameraPicture>> cameraPictures;
  std::unique_ptr<GpuTarget> shadowMap;
  std::optional<Frame> last;
  size_t canvasVertices = 0;  // in the last frame, to reserve memory for the next
};

}  // namespace engine
