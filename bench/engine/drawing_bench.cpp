// Measures a full menu and a battle of 30 figures at 1280 by 720. "Build" is the work of the main thread. "Draw"
// includes the driver, which draws in software without a GPU; its CPU time is that of all threads. PICTURES=folder
// saves the pictures.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "engine/camera/camera.h"
#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/picture.h"
#include "engine/effects/blob_shadow.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image_file.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/renderer.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/task/workers.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

template <class T>
T& PutWidget(SceneObject* parent, const Rect& place) {
  T& widget = SceneObject::Make("widget", parent).Add<T>();
  widget.Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, place.Min(), place.Size()});
  return widget;
}

void MakeMenu() {
  const auto panel = Sprite::Of(DecodeTexture("panel", R"(<svg viewBox="0 0 64 64">
    <rect x="1" y="1" width="62" height="62" rx="14" fill="#2a3358" stroke="#8fa0d8" stroke-width="2"/></svg>)"),
                                {20, 20, 20, 20});
  const auto putPanel = [&](SceneObject* parent, const Rect& place) {
    Image& image = PutWidget<Image>(parent, place);
    image.SetSprite(panel);
    image.SetType(ImageType::Sliced);
    return &image.Object();
  };
  PutWidget<RawImage>(nullptr, ScreenRect())
      .SetTexture(std::make_shared<Bitmap>("backdrop", 1280, 720, Color32{20, 20, 50, 255}));
  SceneObject& list = PutWidget<RectMask>(putPanel(nullptr, {20, 20, 1880, 1040}), {20, 20, 1840, 1000}).Object();
  for (int i = 0; i < 72; ++i) {
    SceneObject* const tile = putPanel(&list, {float(i % 6 * 306), float(900 - i / 6 * 100), 298, 94});
    Image& icon = PutWidget<Image>(tile, {12, 12, 70, 70});
    icon.SetSprite(Sprite::Of(DecodeTexture("icon", R"(<svg viewBox="0 0 64 64">
      <path d="M58 6 54 20 28 44 20 36 44 10Z M12 34 30 52 26 55 20 49 11 58 6 53 15 44 9 38Z" fill="#fff"/></svg>)")));
    icon.SetColor({1, float(i % 6) / 6, 0.4f});
    const std::string lines[] = {Format("Lv {0}  <color=#7f7>+{1:#,0}</color> 攻撃", i, i * 137),
                                 "<b>Valiant</b> <i>war</i> sword"};
    for (const int row : {0, 1}) {
      Text& text = PutWidget<Text>(tile, {84, float(10 + row * 36), 206, 36});
      text.SetFontSize(20 + row * 5);
      text.SetRichText(lines[row]);
    }
  }
}

void MakeFigure(glm::vec3 position, const MeshPtr& mesh, float dissolution) {
  auto& figure = Build<SkinnedMeshRenderer>(
      {.layout = Layout::Parse(R"({ "materials": [{ "shader": "Character", "values": { "_OutlineWidth": 1 } }] })")});
  figure.mesh = mesh;
  figure.properties.Set("_DissolutionLevel", dissolution);
  figure.Object().Transform().SetPosition(position);
  figure.Object().Add<BlobShadow>();
  for (size_t i = 0; i < mesh->boneNames.size(); ++i)
    SceneObject::Make(mesh->boneNames[i], &figure.Object()).Transform().SetLocalPosition(-mesh->bindPoses[i][3]);
  figure.BindBones(figure.Object());
}

void MakeBattle() {
  Transform& eye = SceneObject::Make("camera").Add<Camera>().Object().Transform();
  eye.SetPosition({0, 4, -8});
  eye.LookAt({0, 1, 2});
  SceneLighting() = {.skybox = std::make_shared<Material>("sky"),
                     .fog = true,
                     .fogColor = {0.75f, 0.85f, 0.95f},
                     .fogStart = 12,
                     .fogEnd = 60};
  SceneObject::Make("ground").Add<MeshRenderer>().mesh = std::make_shared<Mesh>(
      MakeMesh({{.size = {300, 1, 300}, .position = {0, -0.5f, 0}, .color = {0.3f, 0.5f, 0.25f}}}));

  using enum PrimitiveShape;
  constexpr Color kCloth{0.25f, 0.35f, 0.8f}, kSkin{1, 0.8f, 0.65f};
  std::vector<Primitive> parts = {{Sphere, {0.5f, 0.5f, 0.5f}, {0, 1.55f, 0}, {}, kSkin},
                                  {Cone, {0.7f, 0.5f, 0.7f}, {0, 1.95f, 0}, {}, kCloth},
                                  {Cylinder, {0.6f, 0.7f, 0.45f}, {0, 0.95f, 0}, {}, kCloth, 0.7f},
                                  {Torus, {0.62f, 0.1f, 0.5f}, {0, 0.8f, 0}, {}, {0.9f, 0.7f, 0.2f}}};
  for (const float side : {-1.f, 1.f}) {
    parts.push_back({Capsule, {0.16f, 0.6f, 0.16f}, {side * 0.36f, 1, 0}, {0, 0, side * 20}, kSkin});
    parts.push_back({Capsule, {0.2f, 0.65f, 0.2f}, {side * 0.14f, 0.35f, 0}, {}, {0.3f, 0.25f, 0.2f}});
    parts.push_back(
        {PrimitiveShape::Box, {0.2f, 0.12f, 0.34f}, {side * 0.14f, 0.06f, -0.05f}, {}, {0.2f, 0.15f, 0.1f}});
  }
  std::vector<RestBone> bones;
  for (Primitive& part : parts) {
    part.bone = std::to_string(bones.size());
    bones.push_back({part.bone, part.position});
  }
  const MeshPtr mesh = std::make_shared<Mesh>(MakeMesh(parts, bones));
  for (int i = 0; i < 30; ++i) {
    const glm::vec3 position(float(i % 6) * 2 - 5, 0, float(i / 6) * 2.2f - 2);
    MakeFigure(position, mesh, i == 1 ? 0.4f : 0);
    if (i % 3 != 0) continue;
    Build<ParticleSystem>({.layout = Layout::Parse(R"({ "loops": true, "emitters": [
      { "shape": "Spark", "rate": 60, "position": [0, 1, 0], "speed": [2, 4], "gravity": 5, "size": [0.6, 0.2], "color": [1, 0.7, 0.3] },
      { "shape": "Star", "rate": 12, "life": 1, "area": [0.6, 0, 0.6], "spread": 0, "speed": [1, 2], "color": [0.6, 1, 0.7] },
      { "shape": "Slash", "rate": 1.5, "position": [0, 1, -0.5], "size": [1.5, 2], "spin": 200 },
      { "shape": "Ring", "rate": 2, "life": 1, "size": [0.3, 2.5], "flat": true, "color": [0.4, 0.6, 1] } ] })")})
        .Object()
        .Transform()
        .SetPosition(position);
  }
}

// With the graphics tier "High".
void MakeBloomingBattle() {
  MakeBattle();
  Camera::Main()->Object().Add<CameraEffects>().bloom = true;
  SamplesPerPixel() = 4;
}

// With the graphics tier "Highest".
void MakeShadedBattle() {
  MakeBloomingBattle();
  Camera::Main()->Object().Get<CameraEffects>()->colorGrading = true;
  SceneShadows() = {.quality = ShadowQuality::All, .resolution = 2, .cascades = 4};
}

double MainThreadMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

void Drawing(benchmark::State& state, void (*make)(), bool submits) {
  FrameLoop loop;
  const ScreenFont font;
  AppServices().screen.SetDisplay({1280, 720});
  make();
  for (int frame = 0; frame < 50; ++frame) loop.Step();
  if (const char* const folder = std::getenv("PICTURES"))
    SavePicture(std::filesystem::path(folder) / (make == MakeMenu ? "menu.png" : "battle.png"));
  CaptureScreen();  // uploads textures and compiles shaders
  Painter& painter = Painter::Current();
  std::vector<double> onMainThread;
  for (auto _ : state) {
    const double start = MainThreadMilliseconds();
    Frame frame = painter.BuildScreen(1280, 720);
    state.counters["draw calls"] = double(frame.DrawCalls());
    if (submits) painter.ForgetLastFrame();
    painter.Submit(std::move(frame));
    onMainThread.push_back(MainThreadMilliseconds() - start);
    if (submits) painter.Finish();
  }
  std::ranges::sort(onMainThread);
  state.counters["main thread ms"] = onMainThread[onMainThread.size() / 2];
  state.counters["longest"] = onMainThread.back();
}
BENCHMARK_CAPTURE(Drawing, BuildMenu, MakeMenu, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Drawing, DrawMenu, MakeMenu, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(Drawing, BuildBattle, MakeBattle, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Drawing, DrawBattle, MakeBattle, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(Drawing, BuildShadedBattle, MakeShadedBattle, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Drawing, DrawBloomingBattle, MakeBloomingBattle, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(Drawing, DrawShadedBattle, MakeShadedBattle, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// Measures the first frame of a list with 30 new portraits.
void FirstPortraits(benchmark::State& state, bool hasWindow) {
  constexpr const char* kPortrait = R"({ "name": "portrait", "size": [512, 512], "middle": [0, 1.5, 0], "width": 1,
    "backdrop": { "svg": "<svg viewBox='0 0 8 8'><circle cx='4' cy='4' r='4' fill='#346'/></svg>" },
    "model": [ { "primitives": [
      { "shape": "Sphere", "size": [0.5, 0.5, 0.5], "position": [0, 1.55, 0], "color": [1, 0.8, 0.65] },
      { "shape": "Cone", "size": [0.7, 0.5, 0.7], "position": [0, 1.95, 0], "color": [0.2, 0.3, 0.8] },
      { "shape": "Torus", "size": [0.6, 0.1, 0.6], "position": [0, 1.75, 0], "color": [0.9, 0.7, 0.2] },
      { "shape": "Cylinder", "size": [0.6, 0.7, 0.45], "position": [0, 0.95, 0], "color": [0.2, 0.3, 0.8] } ] } ] })";
  FrameLoop loop;
  const ScreenFont font;
  AppServices().screen.SetDisplay({1280, 720});
  Painter::Release();
  const std::shared_ptr<GlContext> context = GlContext::Headless();
  Painter::Install(std::make_unique<GlContext>(hasWindow, [context] {}));
  std::vector<RawImage*> faces;
  for (int i = 0; i < 30; ++i)
    faces.push_back(&PutWidget<RawImage>(nullptr, {float(i % 6 * 300), float(i / 6 * 210), 200, 200}));
  for (auto _ : state) {
    state.PauseTiming();
    WaitForWorkers();
    for (RawImage* const face : faces) {
      TexturePtr portrait;
      Layout::Parse(kPortrait).Read(portrait);
      face->SetTexture(portrait);
    }
    loop.Step();
    state.ResumeTiming();
    Painter::Current().BuildScreen(1280, 720);
  }
  WaitForWorkers();
  Painter::Release();
}
BENCHMARK_CAPTURE(FirstPortraits, Picture, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FirstPortraits, Window, true)->Unit(benchmark::kMillisecond);

// Texts are measured again whenever a layout changes.
void MeasureTexts(benchmark::State& state) {
  const ScreenFont font;
  for (auto _ : state) {
    for (const char* const text : {"<b>Valiant</b> war sword of the northern guard", "Lv 12  +1,234 攻撃", "OK"})
      benchmark::DoNotOptimize(MeasureText(text, {.size = 25, .richText = true}, 300));
  }
}
BENCHMARK(MeasureTexts)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
