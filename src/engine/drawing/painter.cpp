/*
 * Turns the scene into lists of GPU passes and submits them. For the screen, BuildScreen collects
 * the passes in the order in which they depend on each other, and Submit then draws what differs
 * from the last frame. DrawIntoTarget and DrawShapes instead submit a frame of their own at once
 * and read its pixels back. Targets are kept between frames, so the last frame must be forgotten
 * whenever one that it used is replaced or drawn over.
 */
#include "engine/drawing/painter.h"

#include <set>

#include "engine/camera/camera.h"
#include "engine/drawing/blur_passes.h"
#include "engine/drawing/canvas_painter.h"
#include "engine/drawing/shadow_squares.h"
#include "engine/drawing/world_painter.h"
#include "engine/effects/emitter.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/background_blur.h"
#include "engine/ui/drawn_texture.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

constexpr Color32 kScreenBackground{24, 27, 38, 255};
constexpr float kWidestBlur = 0.03f;  // radius, in shares of the height
constexpr float kAllBlurred = 0.2f;   // below this amount the sharp picture shows through

// Never destroyed: at exit the driver may be unloaded before it.
std::unique_ptr<Painter>& CurrentPainter() {
  static auto* const painter = new std::unique_ptr<Painter>();
  return *painter;
}

}  // namespace

// Without an installed painter, also after Release(), this makes a headless one. The reference is
// valid until the next Install() or Release().
Painter& Painter::Current() {
  if (!CurrentPainter()) Install(GlContext::Headless());
  return *CurrentPainter();
}

void Painter::Release() { CurrentPainter().reset(); }
void Painter::Install(std::unique_ptr<GlContext> context) {
  CurrentPainter() = std::make_unique<Painter>(std::move(context));
}

// `this->context` is the member; the parameter of the same name has already been moved from. The
// cache keeps a pointer to this painter for drawing shapes, so the painter must stay at its
// address.
Painter::Painter(std::unique_ptr<GlContext> context)
    : context(std::move(context)), gpu(!this->context->hasWindow), cache(std::bind_front(&Painter::DrawShapes, this)) {}

void Painter::BeginFrame(bool waitsForModels) {
  constexpr size_t kSizesToKeep = 4;
  // Each size of window or viewport adds targets, for instance while a window is resized. Beyond
  // four sizes they are all dropped, and those still needed are made again.
  if (blurTargets.size() > kSizesToKeep || cameraPictures.size() > kSizesToKeep) {
    blurTargets.clear();
    cameraPictures.clear();
    ForgetLastFrame();
  }
  cache.BeginFrame(waitsForModels);
}

Frame Painter::BuildScreen(int width, int height) {
  const PixelBox size{0, 0, width, height};
  if (!screen || screen->Box() != size) {
    screen = std::make_unique<GpuTarget>(width, height);
    blurTargets.clear();  // of the earlier size, which may take hundreds of megabytes
    cameraPictures.clear();
    ForgetLastFrame();
  }
  const ScreenFont font;
  // Without a window, models and slow SVGs are drawn right here instead of by a worker for a later
  // frame.
  BeginFrame(!context->hasWindow);
  const SceneSnapshot scene = GatherScene();
  const auto cameras = Camera::All();
  Frame frame;
  std::set<GlName> cleared;
  for (const Camera* const camera : cameras) {
    if (!camera->target || camera->target->pixels.empty()) continue;
    const GpuTarget& target = cache.LiveTarget(camera->target);
    // Cameras may share a target: the first one clears it and the others draw over its picture.
    if (cleared.insert(target.Framebuffer()).second) frame.passes.push_back(ClearingPass(target.Whole()));
    AddCamera(frame, scene, *camera, target);
  }
  // The screen comes after the render textures, so that it shows their pictures of this frame.
  frame.passes.push_back(ClearingPass(screen->Whole(), kScreenBackground));
  // Cameras with a Screen projection are left out, because AddCanvases() below draws the canvases
  // of all layers.
  for (const Camera* const camera : cameras) {
    if (!camera->target && camera->projection != Projection::Screen) AddCamera(frame, scene, *camera, *screen);
  }
  frame.blur = AddCanvases(frame, scene, kAllLayers, *screen);
  // Read last, as adding the passes is what uploads pictures, glyphs and meshes.
  frame.uploads = cache.Uploads();
  return frame;
}

// Needs a frame from BuildScreen(), whose last pass holds the canvases. Returns false if nothing
// changed, and then keeps the earlier frame for the next comparison.
bool Painter::Submit(Frame frame) {
  const bool isSameGround = last && HaveSameGround(*last, frame);
  auto area = isSameGround ? ChangedArea(last->passes.back(), frame.passes.back()) : screen->Box();
  if (!area) return false;
  std::span<const Pass> passes = frame.passes;
  // At full blur the last pass covers the screen with the blurred copy, which is still in its
  // target from the last frame, so the passes before it can be skipped.
  if (isSameGround && frame.blur >= 1) passes = passes.last(1);
  if (frame.blur > 0 && frame.blur < 1) area = screen->Box();  // what is blurred must be whole
  gpu.Submit(passes, area);
  // `passes` points into the frame, so the frame may be moved only after it was submitted.
  last = std::move(frame);
  return true;
}

// Returns how opaque the last blurred copy is, or 0 without one.
float Painter::AddCanvases(Frame& frame, const SceneSnapshot& scene, uint32_t layers, const GpuTarget& target) {
  Pass pass = Pass::Flat(target.Framebuffer(), target.Box());
  pass.vertices.reserve(canvasVertices);
  CanvasPainter painter(cache, pass, ScreenRect().Size());
  float blur = 0;
  for (const CanvasItem& item : scene.canvasItems) {
    if (!(layers >> item.layer & 1)) continue;
    if (!item.blur) {
      painter.Draw(item);
      continue;
    }
    // The copy is made from what the target holds, so the items so far must go into an earlier
    // pass. The painter refers to `pass` itself and goes on in the new one.
    frame.passes.push_back(std::exchange(pass, Pass::Flat(target.Framebuffer(), target.Box())));
    // An amount of 0.05 shows the blurred copy at a quarter of full opacity; from 0.2 on it hides
    // the sharp picture.
    blur = std::min(1.f, item.blur->amount / kAllBlurred);
    pass.AddRect(AddBlurredCopy(frame, target, item.blur->amount), Rect::Between({0, 0}, target.Box().Size()),
                 Premultiplied(kWhite.WithAlpha(blur)));
  }
  canvasVertices = pass.vertices.size();
  // Added even when it is empty, as Submit() compares the last passes of two frames.
  frame.passes.push_back(std::move(pass));
  return blur;
}

void Painter::AddCamera(Frame& frame, const SceneSnapshot& scene, const Camera& camera, const GpuTarget& target) {
  if (camera.projection == Projection::Screen) {
    AddCanvases(frame, scene, camera.layers, target);
    return;
  }
  const glm::vec2 size = target.Box().Size();
  const auto viewport = PixelBox::Nearest(Rect::Between(camera.viewport.Min() * size, camera.viewport.Max() * size));
  if (viewport.width < 1 || viewport.height < 1) return;
  const GpuTarget* const shadows = ShadowMap();
  const auto* effects = camera.Object().Get<CameraEffects>();
  // Effects that change nothing count as none, which allows the direct way into the target below.
  if (effects && !(effects->IsActiveAndEnabled() && (effects->bloom || effects->colorGrading))) effects = nullptr;
  const PixelFormat format = effects ? PixelFormat::BrightColor : PixelFormat::Color;
  const int samples = SamplesPerPixel();
  if (!effects && samples < 2)
    return AddWorldPasses(frame, cache, scene, camera, {{target.Framebuffer(), viewport}, format, shadows});
  auto& picture = cameraPictures[{viewport.width, viewport.height, format, samples}];
  if (!picture) picture = std::make_unique<CameraPicture>(viewport.width, viewport.height, format, samples);
  const FramebufferPart canvas = picture->Canvas();
  // The canvas still holds an earlier picture, perhaps of another camera with the same size and
  // format, which would show through a transparent background.
  if (camera.background.a < 1) frame.passes.push_back(ClearingPass(canvas));
  AddWorldPasses(frame, cache, scene, camera, {canvas, format, shadows});
  picture->AddTo(frame, effects, target.Framebuffer(), viewport);
}

// Returns null if shadows are disabled in the settings.
const GpuTarget* Painter::ShadowMap() {
  const ShadowSettings& settings = SceneShadows();
  const int size = settings.quality == ShadowQuality::Disabled ? 0 : ShadowMapSize(settings);
  // A size of 0 stands for no map on both sides, so disabled shadows without a map return null
  // here.
  if (size == (shadowMap ? shadowMap->Box().width : 0)) return shadowMap.get();
  shadowMap = size > 0 ? std::make_unique<GpuTarget>(size, size, PixelFormat::Depth) : nullptr;
  ForgetLastFrame();
  return shadowMap.get();
}

TextureRegion Painter::AddBlurredCopy(Frame& frame, const GpuTarget& target, float amount) {
  const glm::ivec2 size = ShrunkSize(target);
  auto& copies = blurTargets[{size.x, size.y}];
  for (auto& copy : copies) {
    if (!copy) copy = std::make_unique<GpuTarget>(size.x, size.y);
  }
  const GpuTarget &first = *copies[0], &second = *copies[1];
  frame.passes.push_back(ShrinkPass(target, first));
  const float radius = kWidestBlur * std::min(amount, 1.f);
  // The radius is a share of the height and is converted to one of the width: at 320 x 180, 0.03
  // becomes about 0.017. A pass can't read the texture it draws into, so the picture goes to the
  // second target and back.
  frame.passes.push_back(BlurPass(first, second, {radius * float(size.y) / float(size.x), 0}));
  frame.passes.push_back(BlurPass(second, first, {0, radius}));
  return first.Picture();
}

void Painter::DrawIntoTarget(const Camera& camera) {
  const ScreenFont font;
  BeginFrame(true);
  RenderTexture& texture = *camera.target;
  // Otherwise the cache would go on showing the live target instead of the pixels read below.
  cache.DropLiveTarget(texture);
  // Reuse the screen's target for a picture of the same size; ForgetLastFrame() then draws the screen anew.
  std::optional<GpuTarget> own;
  const bool fitsScreen = screen && screen->Box() == PixelBox{0, 0, texture.width, texture.height};
  const GpuTarget& target = fitsScreen ? *screen : own.emplace(texture.width, texture.height);
  Frame frame{{ClearingPass(target.Whole())}};
  std::optional<GpuTexture> before;
  // Keeps what the texture already shows by drawing it beneath the camera's picture. `before` must
  // live until the frame is submitted.
  if (std::ranges::any_of(texture.pixels, [](const Color32& pixel) { return pixel.a > 0; })) {
    before.emplace(texture.width, texture.height, Sampling::Clamped).Write(0, 0, texture);
    frame.passes[0].AddRect({before->Name()}, Rect::Between({0, 0}, target.Box().Size()), kWhite.ToBytes());
  }
  AddCamera(frame, GatherScene(), camera, target);
  gpu.Submit(frame.passes);
  ForgetLastFrame();
  // Assigning an empty vector frees the memory, which clear() would keep.
  texture.pixels = std::vector<Color32>();  // they would be twice in memory
  texture.pixels = target.Read();
  // Tells the cache that its copy is outdated.
  ++texture.revision;
}

// The cache calls this while another frame is being built, so it must not begin a frame, which
// would invalidate the regions already collected.
Bitmap Painter::DrawShapes(const DrawnTexture& shapes, int width, int height) {
  const GpuTarget target(width, height);
  Frame frame{{ClearingPass(target.Whole())}};
  CanvasPainter(cache, frame.passes[0], {shapes.width, shapes.height}).Draw(shapes);
  gpu.Submit(frame.passes);
  Bitmap bitmap(shapes.name, width, height);
  bitmap.pixels = target.Read();
  return bitmap;
}

}  // namespace engine
