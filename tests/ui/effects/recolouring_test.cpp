#include "engine/errors.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "ui/buttons/gradient_button.h"
#include "ui/effects/material_effects.h"
#include "ui/effects/planar_uv.h"
#include "ui/effects/slice_flip.h"
#include "ui/effects/vertex_util.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using engine::Color32;

struct Recolouring : WindowTest {
  template <class T>
  static T& Make(const char* layout) {
    return engine::Build<T>({.layout = engine::Layout::Parse(layout)});
  }
  // Vertex 0 is the lower left corner, 1 the upper left, 2 the upper right and 4 the lower right one.
  static engine::UiMesh Quad(float width = 100, float height = 100) {
    engine::UiMesh mesh;
    AddQuad(mesh, {-50, -50, width, height}, {0, 0, 1, 1}, {0, 255, 0, 255});
    return mesh;
  }
};

TEST_F(Recolouring, GradientsFollowTheirTypeAndAngle) {
  using enum UIGradientImage::GradationType;
  const Color32 red{255, 0, 0, 255}, blue{0, 0, 255, 255}, own{0, 255, 0, 255};
  const struct {
    UIGradientImage::GradationType type;
    float angle;
    Color32 lowerLeft, lowerRight;
  } cases[] = {{AngleVertexColor, 0, own, own},
               {AngleSecondColor, 0, blue, blue},
               {AngleSecondColor, 90, blue, red},
               {FourColor, 90, {127, 127, 255, 255}, {0, 0, 127, 255}},
               {AngleFourColor, 0, {127, 127, 255, 255}, {0, 0, 127, 255}}};
  auto& gradient =
      Make<UIGradientImage>(R"({ "colors": { "top": [1, 0, 0], "bottom": [0, 0, 1], "right": "black" } })");
  for (const auto& [type, angle, lowerLeft, lowerRight] : cases) {
    SCOPED_TRACE(testing::Message() << int(type) << " at " << angle);
    gradient.SetGradationType(type);
    gradient.SetAngle(angle);
    auto mesh = Quad(), flat = Quad(0, 0);
    gradient.ModifyMesh(mesh);
    gradient.ModifyMesh(flat);
    EXPECT_EQ(mesh[0].color, lowerLeft);
    EXPECT_EQ(mesh[4].color, lowerRight);
    EXPECT_EQ(flat[0].color, own);
  }
}

TEST_F(Recolouring, SlicesMirrorTheUpperLeftCorner) {
  for (const auto& [width, rightBorder] : {std::pair{100.f, 40.f}, {70.f, 35.f}}) {
    engine::UiMesh mesh;
    AddNineSlices(mesh, {{0, 40, width, width}, {0, 0, 30, 40}}, {{0, 0.9f, 1, 1}, {0, 0, 0.2f, 1}}, {});
    MirrorSlices(mesh, {0, 0, width, 40}, true, true);
    const auto lowerRight = std::span(mesh).subspan(36, 6);
    EXPECT_EQ(GetRect(lowerRight), (engine::Rect{width - rightBorder, 0, rightBorder, 10}));
    EXPECT_EQ(glm::vec2(lowerRight[4].uv[0]), glm::vec2(0, 1));
    EXPECT_EQ(glm::vec2(lowerRight[1].uv[0]), glm::vec2(0.9f, 0.2f));
  }
}

TEST_F(Recolouring, PlanarCoordinatesCountTiles) {
  auto mesh = Quad(400, 100);
  Make<UIUV2Create>("{}").ModifyMesh(mesh);
  EXPECT_EQ(glm::vec2(mesh[2].uv[1]), glm::vec2(2, 0.5f));
  EXPECT_EQ(glm::vec2(mesh[2].uv[0]), glm::vec2(1, 1));
}

TEST_F(Recolouring, MaterialLoopWaitsOnlyOnce) {
  auto& image = Make<engine::Image>(R"({ "@components": [ { "@type": "UIMaterialAnime", "material": "glow",
      "endMode": "Loop", "startTime": 1, "animeTime": 2,
      "properties": [ { "propertyName": "_Alpha", "maxVal": 2, "curve": [[0, 0], [1, 1]] } ] } ] })");
  for (const float alpha : {0, 0, 1, 2, 3, 0, 1}) {
    Wait(alpha == 0 ? 0.5 : 0.48);
    if (alpha != 0) EXPECT_NEAR(image.Material()->Get<float>("_Alpha"), alpha / 2, 0.15);
  }
}

TEST_F(Recolouring, GreyScaleRestoresTheMaterial) {
  auto& image = Make<engine::Image>(R"({ "material": "own" })");
  auto& gray = image.Object().Add<GraphicGrayScale>();
  gray.ChangeDefault();
  gray.ChangeGrayScale();
  gray.ChangeGrayScale();
  EXPECT_EQ(image.Material()->Get<float>("_Desaturation"), 1);
  gray.ChangeDefault();
  EXPECT_EQ(image.Material()->name, "own");
}

TEST_F(Recolouring, GradientButtonFollowsItsState) {
  auto& button = Make<GradientButton>(R"({ "presets": [ { "textColor": "white" }, { "textColor": "black" } ] })");
  const auto& text = engine::Part<engine::Text>(button, "text");
  EXPECT_EQ(text.Color(), engine::kWhite);
  button.Button().SetInteractable(false);
  loop.Step();
  EXPECT_EQ(text.Color(), engine::kBlack);
  EXPECT_THROW(button.ApplyColor(2), engine::ArgumentOutOfRange);
}

}  // namespace
}  // namespace ui
