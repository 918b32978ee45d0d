#include "drawing_test.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/screenshot.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image_file.h"
#include "engine/graphics/painted_texture.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/task/workers.h"
#include "engine/ui/background_blur.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

using testing::Not;

// A flag: the left half is red, the right one blue above green.
constexpr std::string_view kFlag = R"(<svg viewBox="0 0 80 80"><rect width="40" height="80" fill="#f00"/>
  <rect x="40" width="40" height="40" fill="#00f"/><rect x="40" y="40" width="40" height="40" fill="#0f0"/></svg>)";

struct CanvasPainterTest : DrawingTest {
  // Creates a graphic. `pixels` is its rectangle from the parent's lower left corner.
  template <class T>
  T& Put(const Rect& pixels, SceneObject* parent = nullptr) {
    T& widget = SceneObject::Make("widget", parent).Add<T>();
    widget.Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, pixels.Min() * 4.f, pixels.Size() * 4.f});
    return widget;
  }
};

TEST_F(CanvasPainterTest, FilledSvgAndPngAreCut) {
  const TexturePtr svg = DecodeTexture("flag", kFlag);
  RenderTexture pixels("flag", 80, 80);
  pixels.pixels = Rasterize(*svg, 80, 80)->pixels;
  Image& image = Put<Image>({0, 0, 200, 100});
  image.SetType(ImageType::Filled);
  for (const TexturePtr& texture : {svg, DecodeTexture("flag", Encode(pixels, PictureFormat::PNG))}) {
    image.SetSprite(Sprite::Of(texture));
    image.SetFillAmount(1);
    EXPECT_THAT(CaptureScreen()->At(150, 75), Shows(kBlue));
    EXPECT_THAT(CaptureScreen()->At(150, 25), Shows(kGreen));
    image.SetFillAmount(0.5f);
    EXPECT_NEAR(CountPixels(*CaptureScreen(), kRed), 100 * 100, 300) << "cut, not squeezed";
    EXPECT_EQ(CountPixels(*CaptureScreen(), kBlue), 0);
  }
}

TEST_F(CanvasPainterTest, SlicedBordersKeepTheirSize) {
  Image& image = Put<Image>({0, 0, 200, 100});
  image.SetSprite(Sprite::Of(DecodeTexture("flag", kFlag), {48, 0, 8, 0}));
  image.SetType(ImageType::Sliced);
  EXPECT_NEAR(CountPixels(*CaptureScreen(), kRed), 10 * 100, 100);
  image.SetType(ImageType::Tiled);
  const auto tiled = CaptureScreen();
  EXPECT_THAT(tiled->At(185, 50), Shows(kRed));
  EXPECT_THAT(tiled->At(195, 45), Shows(kGreen));
}

TEST_F(CanvasPainterTest, ShapesFollowTheUVRectangleAndTheFit) {
  RawImage& image = Put<RawImage>({0, 0, 200, 100});
  TexturePtr shapes;
  Layout::Parse(R"({ "name": "halves", "size": [100, 100], "shapes": [
    { "ridge": [[0, 100], [100, 100]], "down": 0, "colors": [[0, 0, 1]] },
    { "ridge": [[0, 50], [100, 50]], "down": 0, "colors": [[1, 0, 0]] } ] })")
      .Read(shapes);
  image.SetTexture(shapes);
  image.SetFit(ImageFit::Contain);
  EXPECT_NEAR(CountPixels(*CaptureScreen(), kRed), 100 * 50, 200);
  image.SetFit(ImageFit::Cover);
  EXPECT_NEAR(CountPixels(*CaptureScreen(), kRed), 200 * 100, 200) << "keeps what is at the pivot";
  image.SetFit(ImageFit::Stretch);
  image.SetUVRect({0, 0, 1, 0.4f});
  EXPECT_EQ(CountPixels(*CaptureScreen(), kRed), 200 * 100);
}

TEST_F(CanvasPainterTest, RidgesOverhangAndHaveSoftSides) {
  TexturePtr fir;
  Layout::Parse(R"({ "name": "fir", "size": [100, 100], "shapes": [ { "down": 0, "colors": [[1, 0, 0]],
    "ridge": [[40, 0], [40, 30], [10, 30], [50, 100], [90, 30], [60, 30], [60, 0]] } ] })")
      .Read(fir);
  Put<RawImage>({0, 0, 100, 100}).SetTexture(fir);
  const auto picture = CaptureScreen();
  const auto ground = picture->At(5, 15);
  EXPECT_THAT(picture->At(50, 60), Shows(kRed));
  EXPECT_THAT(picture->At(50, 15), Shows(kRed)) << "the trunk";
  EXPECT_EQ(picture->At(25, 15), ground) << "below the branches";
  EXPECT_THAT(picture->At(39, 15), Not(Shows(kRed)));
  EXPECT_NE(picture->At(39, 15), ground);
}

TEST_F(CanvasPainterTest, MasksGroupsAndMaterialsApply) {
  Put<Image>({0, 0, 480, 270}).SetColor(kBlack);
  SceneObject& window = Put<RectMask>({50, 50, 100, 100}).Object();
  Image& image = Put<Image>({50, -20, 200, 60}, &Put<RectMask>({0, 0, 300, 30}, &window).Object());
  image.SetColor(kRed);
  EXPECT_EQ(CountPixels(*CaptureScreen(), kRed), 50 * 30);
  window.Add<CanvasGroup>().SetAlpha(0.5f);
  EXPECT_THAT(CaptureScreen()->At(120, 60), Shows(Color{0.5f, 0, 0}));
  image.SetMaterial(std::make_shared<Material>("grey"));
  image.Material()->Set("_Desaturation", 1.f);
  EXPECT_THAT(CaptureScreen()->At(120, 60), Shows(Color{0.15f, 0.15f, 0.15f}));
}

TEST_F(CanvasPainterTest, SubtractiveMaterialRemovesItsColour) {
  Put<Image>({0, 0, 200, 100}).SetSprite(Sprite::Of(DecodeTexture("flag", kFlag)));
  Image& burn = Put<Image>({0, 0, 200, 100});
  burn.SetColor(kRed);
  burn.SetMaterial(std::make_shared<Material>("burn", "UnlitSubtractive"));
  const auto burnt = CaptureScreen();
  EXPECT_THAT(burnt->At(50, 50), Shows(kBlack));
  EXPECT_THAT(burnt->At(150, 25), Shows(kGreen));
}

TEST_F(CanvasPainterTest, TextsHaveTagsAndFallbackFonts) {
  Text& text = Put<Text>({0, 0, 480, 270});
  text.SetFontSize(120);
  text.SetRichText("<color=#ff0000>H</color><size=240><color=lime>H</color></size>");
  const auto runs = CaptureScreen();
  EXPECT_GT(CountPixels(*runs, kRed), 40);
  EXPECT_GT(CountPixels(*runs, kGreen), 3 * CountPixels(*runs, kRed));

  text.SetText("一");
  const auto oneStroke = CaptureScreen();
  text.SetText("書");
  EXPECT_NE(CaptureScreen()->pixels, oneStroke->pixels) << "not the box of a missing glyph";

  text.SetRichText("<color=red>❤️</color><color=#0000ff>❤️</color>");
  EXPECT_GT(CountPixels(*CaptureScreen(), {0.96f, 0.26f, 0.21f}), 100) << "an emoji has its own colours";
}

TEST_F(CanvasPainterTest, InvalidPicturesShowACheckerboard) {
  RawImage& image = Put<RawImage>({0, 0, 100, 100});
  for (const std::string_view bytes :
       {"", "nonsense", "\x89PNG\r\n\x1a\n cut", "<svg>", "<svg width='1e9' height='1'>"}) {
    const LogCapture log;
    image.SetTexture(DecodeTexture("broken", bytes));
    EXPECT_GT(CountPixels(*CaptureScreen(), {1, 0, 1}), 3000) << bytes;
    EXPECT_TRUE(log.Contains("broken")) << bytes;
  }
}

TEST_F(CanvasPainterTest, EffectsOnACanvasUseItsUnits) {
  Make<ParticleSystem>(R"({ "@position": [400, 400, 0], "emitters": [
    { "shape": "Disc", "burst": 1, "size": [200, 200], "color": [1, 0, 0], "additive": false } ] })",
                       &Put<Canvas>({0, 0, 480, 270}).Object())
      .Object()
      .Transform()
      .SetPosition({400, 400, 0});
  EXPECT_THAT(CaptureScreen()->At(100, 100), Shows(kRed));
  EXPECT_THAT(CaptureScreen()->At(130, 100), Not(Shows(kRed)));
}

TEST_F(CanvasPainterTest, EffectsWithARectangleNeedNoCanvas) {
  Make<ParticleSystem>(R"({ "@rect": { "anchorMin": [0, 0], "anchorMax": [0, 0], "position": [400, 400] }, "emitters": [
    { "shape": "Disc", "burst": 1, "size": [200, 200], "color": [1, 0, 0], "additive": false } ] })");
  EXPECT_THAT(CaptureScreen()->At(100, 100), Shows(kRed));
}

TEST_F(CanvasPainterTest, WidgetsKeepTheirOrderBelowAnotherCanvas) {
  for (int i = 0; i < 40; ++i) Put<Image>({0, 0, 480, 270}).SetColor(i < 39 ? kRed : kGreen);
  Put<Image>({0, 0, 480, 270}).Object().Add<Canvas>().SetSortingOrder(-1);
  EXPECT_THAT(CaptureScreen()->At(100, 100), Shows(kGreen));
}

TEST_F(CanvasPainterTest, BlurAppliesToTheBackgroundOnly) {
  Put<Image>({0, 0, 480, 270}).SetColor(kBlack);
  Put<Image>({100, 0, 380, 270}).SetColor({0.5f, 0, 0});
  BackgroundBlur& blur = SceneObject::Make("blur").Add<BackgroundBlur>();
  Image& front = Put<Image>({0, 0, 20, 20});
  front.SetColor(kGreen);
  const auto before = CaptureScreen();
  EXPECT_THAT(before->At(98, 100), Shows(kBlack));

  blur.amount = 1;
  const auto blurred = CaptureScreen();
  EXPECT_NEAR(blurred->At(98, 100).r, 55, 25);
  EXPECT_THAT(blurred->At(300, 100), Shows(Color{0.5f, 0, 0}));
  EXPECT_EQ(CountPixels(*blurred, kGreen), 20 * 20);

  // A change in front of the blur redraws only that part.
  front.SetColor(kBlue);
  const auto changed = CaptureScreen();
  EXPECT_EQ(CountPixels(*changed, kBlue), 20 * 20);
  EXPECT_EQ(changed->At(98, 100), blurred->At(98, 100));

  blur.amount = 0;
  front.SetColor(kGreen);
  EXPECT_TRUE(CaptureScreen()->pixels == before->pixels);
}

TEST_F(CanvasPainterTest, IconsAndTextsShareOneDrawCall) {
  const auto bitmap = std::make_shared<Bitmap>("dot", 4, 4, kRed.ToBytes());
  Painter::Release();  // clears the atlas
  for (float x = 0; x < 400; x += 20) {
    Put<RawImage>({x, 0, 20, 20}).SetTexture(x == 0 ? bitmap : DecodeTexture("flag", kFlag));
    Put<Text>({x, 20, 20, 20}).SetText("Lv 5");
  }
  Painter& painter = Painter::Current();
  const auto build = [&] { return painter.BuildScreen(480, 270); };
  EXPECT_EQ(build().DrawCalls(), 1);
  EXPECT_TRUE(painter.Submit(build()));
  loop.Step();
  EXPECT_FALSE(painter.Submit(build()));
  std::ranges::fill(bitmap->pixels, kGreen.ToBytes());
  ++bitmap->revision;
  EXPECT_THAT(CaptureScreen()->At(5, 5), Shows(kGreen));
}

TEST_F(CanvasPainterTest, PartialRedrawGivesTheSamePicture) {
  Put<Image>({0, 0, 480, 270}).SetColor(kBlue.WithAlpha(0.5f));
  Image& badge = Put<Image>({100, 100, 20, 20});
  badge.SetColor(kRed.WithAlpha(0.5f));
  Painter& painter = Painter::Current();
  CaptureScreen();
  const Frame before = painter.BuildScreen(480, 270);
  badge.Rectangle().SetAnchoredPosition({441, 400});
  EXPECT_LT(ChangedArea(before.passes.back(), painter.BuildScreen(480, 270).passes.back()).value().width, 40);
  const auto patched = CaptureScreen();
  painter.ForgetLastFrame();
  EXPECT_TRUE(patched->pixels == CaptureScreen()->pixels);
}

TEST_F(CanvasPainterTest, PaintedTextureIsPaintedOnceForEachPainter) {
  int paintings = 0;
  RawImage& image = Put<RawImage>({0, 0, 100, 100});
  image.SetUVRect({0, 0, 2, 2});  // repeated textures aren't in the atlas
  image.SetTexture(std::make_shared<PaintedTexture>([&paintings] {
    ++paintings;
    return Bitmap("painted", 64, 64, kRed.ToBytes());
  }));
  EXPECT_THAT(CaptureScreen()->At(50, 50), Shows(kRed));
  image.Object().SetActive(false);
  loop.Step(60);
  Painter::Current().BuildScreen(480, 270);
  image.Object().SetActive(true);
  EXPECT_THAT(CaptureScreen()->At(50, 50), Shows(kRed));
  EXPECT_EQ(paintings, 1);
  Painter::Release();
  EXPECT_THAT(CaptureScreen()->At(50, 50), Shows(kRed));
  EXPECT_EQ(paintings, 2);
}

TEST_F(CanvasPainterTest, WindowShowsModelsOnceAWorkerHasDrawnThem) {
  Painter::Release();
  const std::shared_ptr<GlContext> headless = GlContext::Headless();
  Painter::Install(std::make_unique<GlContext>(true, [headless] {}));
  Put<Image>({0, 0, 480, 270}).SetColor(kGreen);
  TexturePtr cube;
  Layout::Parse(R"({ "name": "cube", "size": [64, 64], "model": [ { "primitives": [ { "color": [1, 0, 0] } ] } ] })")
      .Read(cube);
  RawImage& image = Put<RawImage>({0, 0, 64, 64});
  image.SetTexture(cube);
  std::promise<void> end;
  const std::shared_future<void> ended = end.get_future();
  for (int i = 0; i < 99; ++i) RunOnWorker([ended] { ended.wait(); });
  EXPECT_THAT(CaptureScreen()->At(32, 32), Shows(kGreen)) << "while the workers are busy";
  end.set_value();
  WaitForWorkers();
  loop.Step();
  EXPECT_THAT(CaptureScreen()->At(32, 32), Not(Shows(kGreen)));
  image.Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {0, 0}, {800, 800}});
  EXPECT_THAT(CaptureScreen()->At(100, 100), Not(Shows(kGreen))) << "the small picture until the large one is drawn";
  Painter::Release();
}

// Threads that can't finish stand for drawings that take long.
TEST_F(CanvasPainterTest, WindowWaitsForSvgsButNotForLong) {
  Painter::Release();
  const std::shared_ptr<GlContext> headless = GlContext::Headless();
  Painter::Install(std::make_unique<GlContext>(true, [headless] {}));
  std::string drawing = "<svg viewBox='0 0 99 99'><g fill='red'>";
  for (int i = 0; i < 400; ++i) drawing += "<path d='M0 0H99V99H0'/>";
  Put<Image>({0, 0, 480, 270}).SetColor(kGreen);
  RawImage& image = Put<RawImage>({0, 0, 99, 99});
  std::promise<void> end;
  const std::shared_future<void> ended = end.get_future();
  const auto show = [&] {
    image.SetTexture(DecodeTexture("drawing", drawing + "</g></svg>"));
    return CaptureScreen()->At(32, 32);
  };
  for (int i = 0; i < 99; ++i) RunOnWorker([ended] { ended.wait(); });
  EXPECT_THAT(show(), Shows(kRed)) << "while the workers draw models";
  for (int i = 0; i < 99; ++i) RunOnUrgentWorker([ended] { ended.wait(); });
  const auto uploads = [] { return Painter::Current().BuildScreen(480, 270).uploads; };
  const auto before = uploads();
  EXPECT_THAT(show(), Shows(kGreen));
  EXPECT_GT(uploads(), before) << "some drivers give new textures the names of deleted ones";
  end.set_value();
  WaitForWorkers();
  EXPECT_THAT(CaptureScreen()->At(32, 32), Shows(kRed));
  Painter::Release();
}

TEST_F(CanvasPainterTest, FullAtlasKeepsAllPicturesVisible) {
  Put<RawImage>({200, 0, 20, 20}).SetTexture(std::make_shared<Bitmap>("stays", 4, 4, kBlue.ToBytes()));
  RawImage& image = Put<RawImage>({0, 0, 200, 200});
  image.SetUVRect({0, 0, 0.2f, 0.2f});  // enlarged, so that all pixels are uploaded
  for (int i = 0; i < 80; ++i) {
    const Color color = i % 2 == 0 ? kRed : kGreen;
    image.SetTexture(std::make_shared<Bitmap>("large", 256, 256, color.ToBytes()));
    const auto picture = CaptureScreen();
    EXPECT_THAT(picture->At(100, 100), Shows(color)) << i;
    EXPECT_THAT(picture->At(210, 10), Shows(kBlue)) << i;
  }
}

}  // namespace
}  // namespace engine
