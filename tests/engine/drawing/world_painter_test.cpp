/*
 * Draws small scenes and compares single pixels or whole pictures with the expected colours. The
 * fixture turns the sun off and makes the ambient light white, so that models show their plain
 * colours. A test adds models with Put, changes lights, materials or effects, and reads the result
 * through SeenAt or CaptureScreen. Each reading draws the current state, so a change needs no
 * further step, but particles move only with loop.Step. Where nothing is drawn, the picture is
 * black unless the test sets a sky.
 */
#include "drawing_test.h"
#include "engine/camera/camera.h"
#include "engine/effects/blob_shadow.h"
#include "engine/effects/vfx_instance.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/renderer.h"
#include "engine/log.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

using testing::Not;

// The camera looks along z at the origin, where a unit covers 23 pixels. All light is white and ambient.
struct WorldPainterTest : DrawingTest {
  WorldPainterTest() {
    camera.Object().Transform().SetPosition({0, 0, -10});
    sun.intensity = 0;
    // The assignment replaces the settings as a whole, so fog or a sky from an earlier test
    // doesn't remain. The sun exists by now, because members are initialized before this body
    // runs.
    SceneLighting() = {.sun = &sun, .ambientMode = AmbientMode::Flat, .ambientLight = kWhite};
  }

  MeshRenderer& Put(const Primitive& primitive) {
    auto& model = SceneObject::Make("model").Add<MeshRenderer>();
    model.mesh = std::make_shared<Mesh>(MakeMesh({primitive}));
    return model;
  }
  // Dividing the screen's units by four gives pixels: the origin is at 960, 540 and therefore in
  // pixel 240, 135. The point's depth isn't compared, so the result is whatever the camera sees in
  // that direction.
  Color32 SeenAt(glm::vec3 point) {
    const glm::vec3 pixel = camera.WorldToScreen(point) / 4.f;
    return CaptureScreen()->At(int(pixel.x), int(pixel.y));
  }

  Camera& camera = SceneObject::Make("camera").Add<Camera>();
  Light& sun = SceneObject::Make("sun").Add<Light>();
};

TEST_F(WorldPainterTest, NearPixelsHideFarOnes) {
  // Turned in opposite ways, each box is nearer to the camera on one side, so the nearest one has
  // to be found for every pixel.
  Put({.size = {6, 2, 0.1f}, .angles = {0, 40, 0}, .color = kRed});  // they cross: no order is right
  Put({.size = {6, 2, 0.1f}, .angles = {0, -40, 0}, .color = kBlue});
  EXPECT_THAT(SeenAt({1, 0, 0}), Shows(kRed));
  EXPECT_THAT(SeenAt({-1, 0, 0}), Shows(kBlue));
}

TEST_F(WorldPainterTest, BackgroundVisibilityDoesntDimCharacters) {
  Put({.position = {-1, 0, 0}, .color = kRed});
  Put({.position = {1, 0, 0}, .color = kRed}).SetMaterials({std::make_shared<Material>("body", "Character")});
  GlobalShaderValues().Set("BackgroundVisibility", 0.f);
  EXPECT_THAT(SeenAt({-1, 0, 0}), Shows(kBlack));
  EXPECT_THAT(SeenAt({1, 0, 0}), Shows(kRed));
  // The value is global, so it is set back for the tests that follow.
  GlobalShaderValues().Set("BackgroundVisibility", 1.f);
}

TEST_F(WorldPainterTest, OuterFacesOfAllShapesAreLit) {
  SceneLighting().ambientLight = kBlack;
  sun.intensity = 1;  // along z, like the camera
  using enum PrimitiveShape;
  for (const PrimitiveShape shape : {Box, Sphere, Cylinder, Cone, Capsule, Torus, Quad}) {
    // A negative scale reverses the order of a triangle's corners on the screen; without a
    // correction, outer faces would pass for inner ones.
    for (const float mirror : {1.f, -1.f}) {
      SceneObject& object = Put({.shape = shape, .size = {3, 4, 3}, .color = kRed}).Object();
      object.Transform().SetLocalScale({mirror, 1, 1});
      EXPECT_GT(SeenAt({0, 0, 0}).r, 220) << EnumName(shape) << mirror;
      object.SetActive(false);
    }
  }
}

TEST_F(WorldPainterTest, BonesMoveOnlyTheirVertices) {
  auto& model = Make<SkinnedMeshRenderer>(R"({ "mesh": {
    "bones": [{ "name": "hip" }, { "name": "arm", "position": [2, 0, 0] }],
    "primitives": [{ "color": [0, 0, 1] }, { "position": [4, 0, 0], "color": [1, 0, 0], "bone": "arm" }] } })");
  Transform& arm = SceneObject::Make("arm", &model.Object()).Transform();
  arm.SetLocalPosition({2, 0, 0});
  model.BindBones(model.Object());
  EXPECT_THAT(SeenAt({4, 0, 0}), Shows(kRed));
  // The red box is 2 units from the arm's joint at x = 2, so a quarter turn carries it from 4, 0
  // to 2, 2. The blue box isn't bound to the arm and stays.
  arm.SetLocalAngles({0, 0, 90});
  EXPECT_THAT(SeenAt({4, 0, 0}), Shows(kBlack));
  EXPECT_THAT(SeenAt({2, 2, 0}), Shows(kRed));
  EXPECT_THAT(SeenAt({0, 0, 0}), Shows(kBlue));

  const auto blended = std::make_shared<Mesh>(*model.mesh);
  for (BoneWeight& weight : blended->boneWeights) {
    // With half the weight on each bone, a vertex ends midway between 4, 0, where the hip leaves
    // it, and 2, 2, where the arm takes it: at 3, 1.
    if (weight.bones[0] == 1) weight = {{0, 1}, {0.5f, 0.5f}};
  }
  model.mesh = blended;
  EXPECT_THAT(SeenAt({3, 1, 0}), Shows(kRed)) << "halfway";
}

TEST_F(WorldPainterTest, AppliesMaterialValues) {
  // The left half is white and the right half black. The model's texture coordinates span 0 to
  // 0.5, the white half. Moving them by 0.5 shows the black half, and so does 1.5 because the
  // texture repeats, while 1 changes nothing.
  const auto strip = std::make_shared<Bitmap>("strip", 8, 1, kWhite.ToBytes());
  for (int x = 4; x < 8; ++x) strip->At(x, 0) = kBlack.ToBytes();
  MeshRenderer& model = Put({.size = {4, 4, 4}, .color = {0.5f, 0, 0}, .uv = {0, 0, 0.5f, 1}, .face = FacePart::Eyes});
  // The surface is half red. _Color multiplies it, 0.5 * 0.5 = 0.25, but with the Character shader
  // the blue isn't lost to the multiplication. Full desaturation leaves the weighted brightness,
  // 0.299 * 0.5 = 0.15. The mouth's offset has no effect because the face part is Eyes.
  const struct {
    const char *shader, *property;
    ShaderValues::Value value;
    Color seen;
  } cases[] = {
      {"", "_Color", Color{0.5f, 1, 1}, {0.25f, 0, 0}},
      {"Character", "_Color", kBlue, {0.5f, 0, 1}},
      {"", "_Alpha", 0.5f, {0.25f, 0, 0}},
      {"", "_Desaturation", 1.f, {0.15f, 0.15f, 0.15f}},
      {"", "_DissolutionLevel", 1.f, kBlack},
      {"", "_EmissionMin", 1.f, kRed},
      {"", "_EyeOffsetX", 0.5f, kBlack},
      {"", "_MouthOffsetX", 0.5f, {0.5f, 0, 0}},
      {"", "_MainTex_ST", glm::vec4(1, 1, 1.5f, 0), kBlack},
      {"", "_MainTex_ST", glm::vec4(1, 1, 1, 0), {0.5f, 0, 0}},
  };
  for (const auto& c : cases) {
    // A new material for each case keeps out the values of the previous one.
    model.SetMaterials({std::make_shared<Material>("body", c.shader)});
    model.Materials()[0]->Set("_MainTex", strip);
    model.Materials()[0]->Set(c.property, c.value);
    EXPECT_THAT(SeenAt({0, 0, 0}), Shows(c.seen)) << c.property;
  }
}

TEST_F(WorldPainterTest, OutlinesAndDissolution) {
  MeshRenderer& model = Put({.shape = PrimitiveShape::Sphere, .size = {4, 4, 4}, .color = kBlue});
  const int whole = CountPixels(*CaptureScreen(), kBlue);
  model.properties.Set("_OutlineColor", kGreen);
  model.properties.Set("_OutlineWidth", 20.f);
  EXPECT_THAT(SeenAt({0, 2.25f, 0}), Shows(kGreen));
  // The outline may only add pixels around the sphere, not cover it.
  EXPECT_EQ(CountPixels(*CaptureScreen(), kBlue), whole);
  model.properties.Set("_DissolutionLevel", 0.5f);
  EXPECT_NEAR(CountPixels(*CaptureScreen(), kBlue), whole * 0.4, whole * 0.1);
}

TEST_F(WorldPainterTest, ThinOutlinesHaveNoGaps) {
  MeshRenderer& model = Put({.shape = PrimitiveShape::Sphere, .size = {4, 4, 4}, .color = kBlue});
  model.properties.Set("_OutlineColor", kGreen);
  model.properties.Set("_OutlineWidth", 0.1f);
  const auto picture = CaptureScreen();
  int gaps = 0;
  for (int y = 0; y < picture->height; ++y) {
    for (int x = 1; x < picture->width; ++x) {
      const Color32 left = picture->At(x - 1, y), right = picture->At(x, y);
      // A gap is a blue pixel directly beside a dark one, on either side of the sphere, with no
      // trace of the outline between them.
      gaps += (left.b > 200 && right.b + right.g < 50) || (right.b > 200 && left.b + left.g < 50);
    }
  }
  EXPECT_EQ(gaps, 0);
}

// The rim of a helmet.
TEST_F(WorldPainterTest, NoOutlineWherePartsOfAModelTouch) {
  MeshRenderer& model = Put({});
  model.mesh = std::make_shared<Mesh>(MakeMesh(
      {{.shape = PrimitiveShape::Sphere, .size = {4.1f, 2.8f, 4}, .color = kBlue},
       {.shape = PrimitiveShape::Torus, .size = {4.3f, 0.36f, 4.2f}, .position = {0, -0.24f, 0}, .color = kBlue}}));
  model.Object().Transform().SetLocalAngles({-8, 0, 0});
  model.properties.Set("_OutlineColor", kGreen);
  model.properties.Set("_OutlineWidth", 3.6f);
  const auto picture = CaptureScreen();
  int lines = 0;
  // A patch below the centre of the picture, which is at 240, 135. It lies on the model, so green
  // here would be an outline within it.
  for (int y = 105; y < 130; ++y) {
    for (int x = 225; x < 255; ++x) lines += picture->At(x, y).g > 100;
  }
  EXPECT_EQ(lines, 0);
}

TEST_F(WorldPainterTest, FogChangesWithDistanceAndSkyWithHeight) {
  Put({.position = {-2, 0, 0}, .color = kRed});
  Put({.size = {5, 5, 1}, .position = {9, 0, 40}, .color = kRed});
  RenderSettings& settings = SceneLighting();
  settings.fog = true;
  settings.fogColor = kGreen;
  // The camera is at z = -10: the first box is 10 away, before the fog starts, and the second one
  // 50 away, beyond its end.
  settings.fogStart = 12;
  settings.fogEnd = 40;
  Layout::Parse(R"({ "values": { "_SkyColor": [0, 0, 1], "_HorizonColor": [1, 1, 1] } })").Read(settings.skybox);
  EXPECT_THAT(SeenAt({-2, 0, 0}), Shows(kRed));
  EXPECT_THAT(SeenAt({9, 0, 40}), Shows(kGreen));
  // No model is here, so this is the sky at the horizon, which stays white in spite of the fog.
  EXPECT_THAT(SeenAt({0, 0, 0}), Shows(kWhite));
  EXPECT_LT(SeenAt({0, 5, 0}).r, 60);
}

TEST_F(WorldPainterTest, RenderTexturesFollowTheirCamera) {
  MeshRenderer& model = Put({.size = {4, 4, 4}, .position = {0, 2, 0}, .color = kWhite});
  camera.target = std::make_shared<RenderTexture>("portrait", 64, 64);
  RawImage& portrait = SceneObject::Make("portrait").Add<RawImage>();
  // The portrait takes 100 by 100 pixels in the lower left corner. The box reaches up from the
  // camera's height, so it covers the row at 65 but not the one at 35; a picture upside down would
  // swap them.
  portrait.Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {0, 0}, {400, 400}});
  portrait.SetTexture(camera.target);
  for (const Color& color : {kRed, kGreen}) {
    model.properties.Set("_Color", color);
    const auto picture = CaptureScreen();
    EXPECT_THAT(picture->At(50, 65), Shows(color));
    EXPECT_THAT(picture->At(50, 35), Shows(kBlack));
    EXPECT_THAT(picture->At(240, 170), Not(Shows(color))) << "the camera doesn't draw on the screen";
  }
}

TEST_F(WorldPainterTest, ParticlesMoveAndAreHiddenByModels) {
  auto& effect = Make<VfxInstance>(R"({ "lifeLengths": [60], "emitters": [{ "shape": "Disc", "burst": 1, "life": 2,
    "direction": [1, 0, 0], "spread": 0, "speed": [4, 4], "size": [1, 1], "color": [0, 1, 0] }] })");
  Put({.position = {0, 0, -2}, .color = kRed});
  effect.Play();
  EXPECT_THAT(SeenAt({0, 0, 0}), Shows(kRed));
  // Half a second at 4 units a second moves the particle from the origin to x = 2, out from behind
  // the box.
  loop.Step(0.25);
  loop.Step(0.25);
  EXPECT_THAT(SeenAt({2, 0, 0}), Shows(kGreen));
  effect.SetShown(0, false);
  EXPECT_THAT(SeenAt({2, 0, 0}), Shows(kBlack));
  effect.SetShown(0, true);
  for (int i = 0; i < 3; ++i) loop.Step(0.25);
  EXPECT_THAT(SeenAt({5, 0, 0}), Shows(kBlack));
}

TEST_F(WorldPainterTest, TheGroundDoesntCutFlashes) {
  camera.Object().Transform().SetPosition({0, 3, -10});
  camera.Object().Transform().LookAt({0, 0, 0});
  auto& effect =
      Make<VfxInstance>(R"({ "lifeLengths": [60], "emitters": [{ "shape": "Slash", "inFront": true, "burst": 1,
    "size": [4, 4], "angle": 180 }] })");
  effect.Play();
  const auto whole = CaptureScreen();
  // Black on black: the ground can change the picture only by covering a part of the flash.
  Put({.size = {20, 1, 20}, .position = {0, -0.6f, 0}, .color = kBlack});
  EXPECT_TRUE(CaptureScreen()->pixels == whole->pixels);
}

TEST_F(WorldPainterTest, BlobShadowsDarkenTheGround) {
  Put({.size = {20, 1, 20}, .position = {0, -3.5f, 0}, .color = kGreen});
  // The ground's upper face is at -3.5 + 0.5 = -3, where the shadow lies. An opacity of 0.5 halves
  // the green in the middle, and x = 3 is beyond the radius of 2.
  Make<BlobShadow>(R"({ "@position": [0, -3, 0], "radius": 2, "opacity": 0.5 })");
  EXPECT_THAT(SeenAt({0, -3, 0}), Shows(Color{0, 0.5f, 0}));
  EXPECT_THAT(SeenAt({3, -3, 0}), Shows(kGreen));
}

TEST_F(WorldPainterTest, ModelsCastShadows) {
  SceneLighting().ambientLight = kWhite * 0.4f;
  sun.intensity = 0.5f;
  // The light falls diagonally, so the box at the origin shades the wall's front, at z = 3, around
  // x = 3. Only the ambient 0.4 remains there; elsewhere the sun adds 0.5 * cos 45°, about 0.35.
  sun.Object().Transform().LookAt({1, 0, 1});
  Put({.size = {30, 30, 1}, .position = {0, 0, 3.5f}});
  MeshRenderer& box = Put({.size = {2, 2, 2}});
  constexpr glm::vec3 kBehind{3, 0, 3}, kBeside{-3, 0, 3};
  const Color32 lit = SeenAt(kBehind);
  EXPECT_GT(lit.r, 170) << "there are no shadows by themselves";
  for (const int cascades : {1, 2, 4}) {
    SceneShadows() = {.quality = ShadowQuality::All, .distance = 50, .cascades = cascades};
    EXPECT_THAT(SeenAt(kBehind), Shows(kWhite * 0.4f)) << cascades;
    EXPECT_EQ(SeenAt(kBeside), lit) << cascades;
  }
  box.castsShadows = false;
  EXPECT_EQ(SeenAt(kBehind), lit);
}

TEST_F(WorldPainterTest, OnlyLightsBloom) {
  MeshRenderer& lamp = Put({.size = {2, 2, 2}});
  constexpr glm::vec3 kBeside{1.2f, 0, -1};
  auto& effects = camera.Object().Add<CameraEffects>();
  // Both lamps are equally white under the ambient light, so the shader and not the brightness has
  // to decide which one glows.
  for (const std::string shader : {"Lit", "Unlit"}) {
    lamp.SetMaterials({std::make_shared<Material>("lamp", shader)});
    effects.bloom = false;
    EXPECT_THAT(SeenAt(kBeside), Shows(kBlack));
    effects.bloom = true;
    EXPECT_EQ(SeenAt(kBeside).r > 25, shader == "Unlit");
    EXPECT_THAT(SeenAt({0, 0, -1}), Shows(kWhite));
  }
}

TEST_F(WorldPainterTest, BloomFadesEvenly) {
  Put({.size = {12, 0.2f, 0.2f}}).SetMaterials({std::make_shared<Material>("tube", "Unlit")});
  auto& effects = camera.Object().Add<CameraEffects>();
  effects.bloom = true;
  effects.bloomRadius = 30;
  const auto picture = CaptureScreen();
  const int x = picture->width / 2;
  // Starts 10 pixels above the middle, outside the tube itself. From there on the glow must not
  // get brighter again; the 1 allows for rounding.
  for (int y = picture->height / 2 + 10; y + 1 < picture->height; ++y)
    EXPECT_LE(picture->At(x, y + 1).r, picture->At(x, y).r + 1) << "a stripe at " << y;
}

TEST_F(WorldPainterTest, CamerasGradeColors) {
  Put({.size = {2, 2, 2}, .color = kRed});
  auto& effects = camera.Object().Add<CameraEffects>();
  effects.colorGrading = true;
  EXPECT_THAT(SeenAt({0, 0, -1}), Shows(kRed));
  effects.hue = 120;
  EXPECT_THAT(SeenAt({0, 0, -1}), Shows(kGreen));
  effects.saturation = 0;
  effects.brightness = 0.5f;
  // The hue is still turned, so the grey is made from green, whose weight is about 0.59: 0.59 *
  // 0.5 = 0.295.
  EXPECT_THAT(SeenAt({0, 0, -1}), Shows(kWhite * 0.295f));
}

TEST_F(WorldPainterTest, SeveralSamplesSmoothEdges) {
  Put({.size = {8, 4, 1}, .angles = {0, 0, 10}, .color = kRed});
  auto& effects = camera.Object().Add<CameraEffects>();
  constexpr int kMoreThanAnyDriver = 1000;
  const auto countMixed = [](const Bitmap& picture) {
    return std::ranges::count_if(picture.pixels, [](const Color32& pixel) { return pixel.r > 40 && pixel.r < 215; });
  };
  for (const int samples : {1, 4, kMoreThanAnyDriver}) {
    SamplesPerPixel() = samples;
    for (const bool hasEffects : {false, true}) {
      effects.colorGrading = hasEffects;
      const auto picture = CaptureScreen();
      EXPECT_EQ(countMixed(*picture) > 200, samples > 1) << samples << hasEffects;
      EXPECT_THAT(picture->At(240, 135), Shows(kRed)) << samples << hasEffects;
      // The front face is 9.5 units from the camera, where a unit covers 24.6 pixels, and measures
      // 8 by 4 units. Turning it doesn't change its area.
      EXPECT_NEAR(CountPixels(*picture, kRed), 24.6 * 24.6 * 32, 500) << samples << hasEffects;
    }
  }
}

TEST_F(WorldPainterTest, InvalidMeshesAreLoggedOnceAndReplaced) {
  const LogCapture log;
  MeshRenderer& model = Put({});
  // Corners 1 and 7 of the triangle point past the only vertex.
  model.mesh = std::make_shared<Mesh>(Mesh{.name = "torn", .vertices = {{0, 0, 0}}, .triangles = {0, 1, 7}});
  model.properties.Set("_Alpha", kRed);
  for (int frame = 0; frame < 2; ++frame) EXPECT_GT(SeenAt({0, 0.5f, 0}).r, 150);
  EXPECT_TRUE(log.Contains("torn") && log.Contains("_Alpha"));
  // One entry is for the mesh and one for the colour given as _Alpha, though two frames were
  // drawn.
  EXPECT_EQ(log.Entries().size(), 2);
}

}  // namespace
}  // namespace engine
