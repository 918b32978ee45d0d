#include "engine/drawing/painter.h"

#include <set>

#include "engine/camera/camera.h"
#include "engine/drawing/canvas_painter.h"
#include "engine/drawing/world_painter.h"
#include "engine/effects/emitter.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/drawn_texture.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

constexpr Color32 kScreenBackground{24, 27, 38, 255};
constexpr int kBlurShrink = 4;        // a blurred world is drawn so much smaller
constexpr float kWidestBlur = 0.03f;  // radius, in shares of the height
constexpr float kAllBlurred = 0.2f;   // below this amount the sharp picture shows through
constexpr uint8_t kBlurWeights[] = {7, 17, 32, 46, 51, 46, 32, 17, 7};  // add up to 255

// Never destroyed: at exit the driver may be unloaded before it.
std::unique_ptr<Painter>& CurrentPainter() {
  static auto* const painter = new std::unique_ptr<Painter>();
  return *painter;
}

Pass ClearingPass(GlName framebuffer, const PixelBox& size, Color32 color = {}) {
  Pass pass = Pass::Flat(framebuffer, size);
  pass.clear = color;
  return pass;
}

// Shifted copies without alpha add up, and an opaque black ground gives the alpha back.
Pass BlurPass(const GpuTarget& from, const GpuTarget& to, glm::vec2 radius) {
  Pass pass = ClearingPass(to.Framebuffer(), to.Box(), {0, 0, 0, 255});
  constexpr size_t kMiddle = std::size(kBlurWeights) / 2;
  for (size_t i = 0; i < std::size(kBlurWeights); ++i) {
    const glm::vec2 shift = radius * (float(i) / kMiddle - 1);
    const uint8_t weight = kBlurWeights[i];
    pass.AddRect({from.Picture().texture, {shift.x, shift.y, 1, 1}}, Rect::Between({0, 0}, to.Box().Size()),
                 {weight, weight, weight, 0});
  }
  return pass;
}

}  // namespace

Painter& Painter::Current() {
  if (!CurrentPainter()) Install(GlContext::Headless());
  return *CurrentPainter();
}

void Painter::Release() { CurrentPainter().reset(); }
void Painter::Install(std::unique_ptr<GlContext> context) {
  CurrentPainter() = std::make_unique<Painter>(std::move(context));
}

Painter::Painter(std::unique_ptr<GlContext> context)
    : context(std::move(context)), cache(std::bind_front(&Painter::DrawShapes, this)) {}

void Painter::BeginFrame() {
  constexpr size_t kBlurSizesToKeep = 4;
  if (blurTargets.size() > kBlurSizesToKeep) blurTargets.clear();
  cache.BeginFrame();
}

Frame Painter::BuildScreen(int width, int height) {
  const PixelBox size{0, 0, width, height};
  if (!screen || screen->Box() != size) {
    screen = std::make_unique<GpuTarget>(width, height);
    ForgetLastFrame();
  }
  const GlName framebuffer = screen->Framebuffer();
  const ScreenFont font;
  BeginFrame();
  const SceneSnapshot scene = GatherScene();
  const auto cameras = Camera::All();
  Frame frame;
  std::set<GlName> cleared;
  for (const Camera* const camera : cameras) {
    if (!camera->target || camera->target->pixels.empty()) continue;
    const GpuTarget& target = cache.LiveTarget(camera->target);
    if (cleared.insert(target.Framebuffer()).second)
      frame.passes.push_back(ClearingPass(target.Framebuffer(), target.Box()));
    AddCamera(frame, scene, *camera, target.Framebuffer(), target.Box());
  }
  frame.passes.push_back(ClearingPass(framebuffer, size, kScreenBackground));
  for (const Camera* const camera : cameras) {
    if (!camera->target && camera->projection != Projection::Screen)
      AddCamera(frame, scene, *camera, framebuffer, size);
  }
  AddCanvases(frame, scene, kAllLayers, framebuffer, size);
  frame.uploads = cache.Uploads();
  return frame;
}

bool Painter::Submit(Frame frame) {
  const auto area = last ? ChangedArea(*last, frame) : screen->Box();
  if (!area) return false;
  gpu.Submit(frame, area);
  last = std::move(frame);
  return true;
}

void Painter::AddCanvases(Frame& frame, const SceneSnapshot& scene, uint32_t layers, GlName framebuffer,
                          const PixelBox& size) {
  Pass pass = Pass::Flat(framebuffer, size);
  pass.vertices.reserve(canvasVertices);
  CanvasPainter painter(cache, pass, ScreenRect().Size());
  for (const CanvasItem& item : scene.canvasItems) {
    const SceneObject& object = item.graphic ? item.graphic->Object() : item.effect->Object();
    if (layers >> object.Layer() & 1) painter.Draw(item);
  }
  canvasVertices = pass.vertices.size();
  frame.passes.push_back(std::move(pass));
}

void Painter::AddCamera(Frame& frame, const SceneSnapshot& scene, const Camera& camera, GlName framebuffer,
                        const PixelBox& size) {
  if (camera.projection == Projection::Screen) return AddCanvases(frame, scene, camera.layers, framebuffer, size);
  const auto viewport =
      PixelBox::Nearest(Rect::Between(camera.viewport.Min() * size.Size(), camera.viewport.Max() * size.Size()));
  if (viewport.width == 0 || viewport.height == 0) return;
  const auto* const effects = camera.Object().Get<CameraEffects>();
  const float blur =
      effects && effects->IsEnabled() && effects->blurAmount > 0 ? std::min(effects->blurAmount, 1.f) : 0;
  if (blur < kAllBlurred) AddWorldPasses(frame, cache, scene, camera, framebuffer, viewport);
  if (blur == 0) return;
  const TextureRegion blurred = AddBlurredWorld(frame, scene, camera, viewport.Size(), blur);
  Pass& pass = frame.passes.emplace_back(Pass::Flat(framebuffer, viewport));
  pass.AddRect(blurred, Rect::Between({0, 0}, viewport.Size()),
               Premultiplied(kWhite.WithAlpha(std::min(1.f, blur / kAllBlurred))));
}

TextureRegion Painter::AddBlurredWorld(Frame& frame, const SceneSnapshot& scene, const Camera& camera, glm::ivec2 size,
                                       float amount) {
  size = glm::max(size / kBlurShrink, 1);
  auto& targets = blurTargets[{size.x, size.y}];
  for (auto& target : targets) {
    if (!target) target = std::make_unique<GpuTarget>(size.x, size.y);
  }
  const GpuTarget &first = *targets[0], &second = *targets[1];
  frame.passes.push_back(ClearingPass(first.Framebuffer(), first.Box()));
  AddWorldPasses(frame, cache, scene, camera, first.Framebuffer(), first.Box());
  const float radius = kWidestBlur * amount;
  frame.passes.push_back(BlurPass(first, second, {radius * float(size.y) / float(size.x), 0}));
  frame.passes.push_back(BlurPass(second, first, {0, radius}));
  return first.Picture();
}

void Painter::DrawIntoTarget(const Camera& camera) {
  const ScreenFont font;
  BeginFrame();
  RenderTexture& texture = *camera.target;
  cache.DropLiveTarget(texture);
  const GpuTarget target(texture.width, texture.height);
  GpuTexture before(texture.width, texture.height, Sampling::Clamped);
  before.Write(0, 0, texture);
  Frame frame{{ClearingPass(target.Framebuffer(), target.Box())}};
  frame.passes[0].AddRect({before.Name()}, Rect::Between({0, 0}, target.Box().Size()), kWhite.ToBytes());
  AddCamera(frame, GatherScene(), camera, target.Framebuffer(), target.Box());
  gpu.Submit(frame);
  texture.pixels = target.Read();
  ++texture.revision;
}

Bitmap Painter::DrawShapes(const DrawnTexture& shapes, int width, int height) {
  const GpuTarget target(width, height);
  Frame frame{{ClearingPass(target.Framebuffer(), target.Box())}};
  CanvasPainter(cache, frame.passes[0], {shapes.width, shapes.height}).Draw(shapes);
  gpu.Submit(frame);
  Bitmap bitmap(shapes.name, width, height);
  bitmap.pixels = target.Read();
  return bitmap;
}

}  // namespace engine
