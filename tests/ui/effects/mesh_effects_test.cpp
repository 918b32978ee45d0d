#include <gmock/gmock.h>

#include <cmath>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "ui/effects/image_flip.h"
#include "ui/effects/modify_parts_size_in_sliced_image.h"
#include "ui/effects/pretty_outline.h"
#include "ui/effects/sliced_image_filling.h"
#include "ui/effects/vertex_util.h"

namespace ui {
namespace {

using engine::Rect;
using engine::UiMesh;
using Xs = std::vector<float>;

Rect Slice(const UiMesh& mesh, size_t column, size_t row) {
  return GetRect(std::span(&mesh[6 * (3 * column + row)], 6));
}
Rect SliceUV(const UiMesh& mesh, size_t column, size_t row) {
  return GetUVRect(std::span(&mesh[6 * (3 * column + row)], 6));
}

// Returns a nine-slice mesh of 100 by 40 with borders of 25 and 10. Each border is a tenth of the texture.
UiMesh Sliced() {
  UiMesh mesh;
  AddNineSlices(mesh, {{0, 25, 75, 100}, {0, 10, 30, 40}}, {{0, 0.1f, 0.9f, 1}, {0, 0.1f, 0.9f, 1}}, {});
  return mesh;
}

TEST(SlicedImageFilling, CutsAtTheBoundary) {
  struct {
    FillMethod method;
    float amount;
    Rect border, borderUV;  // the last visible slice in the filling's direction
    float right, top;
  } cases[] = {
      {FillMethod::Horizontal, 0.9f, {75, 10, 15, 20}, {0.9f, 0.1f, 0.06f, 0.8f}, 90, 40},
      {FillMethod::Horizontal, 0.5f, {50, 10, 0, 20}, {}, 50, 40},
      {FillMethod::Vertical, 0.875f, {25, 30, 50, 5}, {0.1f, 0.9f, 0.8f, 0.05f}, 100, 35},
      {FillMethod::Horizontal, 1.5f, {75, 10, 25, 20}, {0.9f, 0.1f, 0.1f, 0.8f}, 100, 40},
      {FillMethod::Horizontal, NAN, {0, 10, 0, 20}, {}, 0, 40},
      {FillMethod(), 0.5f, {75, 10, 25, 20}, {0.9f, 0.1f, 0.1f, 0.8f}, 100, 40},
  };
  for (const auto& c : cases) {
    auto mesh = Sliced();
    FillSlices(mesh, c.method, c.amount);
    const bool up = c.method == FillMethod::Vertical;
    const auto border = Slice(mesh, up ? 1 : 2, up ? 2 : 1);
    EXPECT_FLOAT_EQ(border.x, c.border.x) << c.amount;
    EXPECT_FLOAT_EQ(border.width, c.border.width) << c.amount;
    EXPECT_FLOAT_EQ(border.height, c.border.height) << c.amount;
    EXPECT_EQ(GetRect(mesh), (Rect{0, 0, c.right, c.top})) << c.amount;
    if (c.borderUV == Rect()) continue;  // nothing is visible
    const auto uv = SliceUV(mesh, up ? 1 : 2, up ? 2 : 1);
    EXPECT_NEAR(uv.width, c.borderUV.width, 1e-6) << c.amount;
    EXPECT_NEAR(uv.height, c.borderUV.height, 1e-6) << c.amount;
  }
  UiMesh empty;
  FillSlices(empty, FillMethod::Horizontal, 0.5f);
  EXPECT_TRUE(empty.empty());
}

TEST(ImageFlip, AddsMirrorImages) {
  // The expected position of the quarter, and its texture coordinates at the left and lower edges.
  struct Quarter {
    Rect place;
    bool fromRight, fromTop;
  };
  struct {
    Mirror mirror;
    std::vector<Quarter> quads;
  } cases[] = {
      {Mirror::Horizontal, {{{-50, -25, 50, 50}, false, false}, {{0, -25, 50, 50}, true, false}}},
      {Mirror::Vertical, {{{-50, 0, 100, 25}, false, false}, {{-50, -25, 100, 25}, false, true}}},
      {Mirror::Both,
       {{{-50, 0, 50, 25}, false, false},
        {{0, 0, 50, 25}, true, false},
        {{-50, -25, 50, 25}, false, true},
        {{0, -25, 50, 25}, true, true}}},
  };
  for (const auto& c : cases) {
    UiMesh mesh;
    AddQuad(mesh, {-50, -25, 100, 50}, {0, 0, 1, 1}, {});
    AddMirrorImages(mesh, c.mirror);
    ASSERT_EQ(mesh.size(), 6 * c.quads.size());
    for (size_t quad = 0; quad < c.quads.size(); ++quad) {
      const auto& expected = c.quads[quad];
      const std::span corners(&mesh[6 * quad], 6);
      EXPECT_EQ(GetRect(corners), expected.place) << quad;
      for (const auto& corner : corners) {
        const bool left = corner.position.x == expected.place.x, low = corner.position.y == expected.place.y;
        EXPECT_EQ(corner.uv[0].x, left == expected.fromRight ? 1 : 0) << quad;
        EXPECT_EQ(corner.uv[0].y, low == expected.fromTop ? 1 : 0) << quad;
      }
    }
  }
}

TEST(ImageFlip, StaysWithinOffCentreImages) {
  UiMesh mesh;
  AddQuad(mesh, {0, 10, 100, 50}, {0, 0, 1, 1}, {});
  AddMirrorImages(mesh, Mirror::Both);
  EXPECT_EQ(GetRect(mesh), (Rect{0, 10, 100, 50}));
}

Xs Columns(const UiMesh& mesh) {
  return {Slice(mesh, 0, 0).x, Slice(mesh, 1, 0).x, Slice(mesh, 2, 0).x, Slice(mesh, 2, 0).XMax()};
}

UiMesh Wide(float width, float left, float right) {
  UiMesh mesh;
  AddNineSlices(mesh, {{0, left, width - right, width}, {0, 1, 2, 3}}, {{0, 0.5f, 0.75f, 1}, {0, 0.5f, 0.75f, 1}}, {});
  return mesh;
}

TEST(PartsSize, CentreOrBordersGetTheirSize) {
  struct {
    float width, center;
    Xs columns;
  } centers[] = {{100, 16, {0, 21, 37, 100}}, {48, 16, {0, 8, 24, 48}}, {10, 16, {0, 0, 10, 10}}};
  for (const auto& c : centers) {
    auto mesh = Wide(c.width, 1, 3);  // the rest is divided in the proportion 1 : 3
    SetCenterSize(mesh, {c.center, 1});
    EXPECT_EQ(Columns(mesh), c.columns) << c.width;
    EXPECT_EQ(SliceUV(mesh, 1, 1), (Rect{0.5f, 0.5f, 0.25f, 0.25f}));
  }
  EXPECT_EQ(OriginalCenterSize(Wide(100, 8, 24), {64, 32}), glm::vec2(16, 8));

  struct {
    float width;
    Xs columns;
  } borders[] = {{15, {0, 7.5f, 7.5f, 15}}, {40, {0, 10, 30, 40}}};
  for (const auto& c : borders) {
    auto mesh = Wide(c.width, 1, 3);
    SetOuterSize(mesh, {10, 1});
    EXPECT_EQ(Columns(mesh), c.columns) << c.width;
  }

  UiMesh hollow;
  AddNineSlices(hollow, {{0, 1, 2, 3}, {0, 1, 2, 3}}, {}, {}, false);
  SetOuterSize(hollow, {0, 0});
  EXPECT_EQ(hollow[2].position.x, 1);
}

TEST(MeshEffects, SomeApplyWhileDisabled) {
  engine::FrameLoop loop;
  auto& image = engine::SceneObject::Make("image").Add<engine::Image>();
  image.Rectangle().SetSize({100, 40});
  EXPECT_FALSE(image.Object().Add<SlicedImageFilling>().IsEnabled());  // works with sliced images only
  auto& flip = image.Object().Add<ImageFlipBoth>();
  EXPECT_EQ(image.Mesh().size(), 24u);
  flip.SetEnabled(false);

  image.SetSprite(engine::Sprite::Of(std::make_shared<engine::Texture>("frame", 64, 64), {24, 24, 24, 24}));
  image.SetType(engine::ImageType::Sliced);
  auto& filling = image.Object().Add<SlicedImageFilling>();
  filling.SetFillMethod(FillMethod::Horizontal);
  filling.SetFillAmount(0.25f);
  EXPECT_EQ(GetRect(image.Mesh()), (Rect{-50, -20, 25, 40}));

  filling.SetFillAmount(1);
  auto& parts = image.Object().Add<ModifyPartsSizeInSlicedImage>();
  parts.SetEnabled(false);
  EXPECT_EQ(Slice(image.Mesh(), 1, 1).width, 16);
  parts.SetParts(PartsSize::SpecifyOuterSize, {10, 10});
  EXPECT_EQ(Slice(image.Mesh(), 1, 1).width, 80);
}

TEST(PrettyOutline, SurroundsTheMeshClockwise) {
  engine::FrameLoop loop;
  auto& image = engine::SceneObject::Make("image").Add<engine::Image>();
  image.Rectangle().SetSize({20, 20});
  auto& outline = image.Object().Add<PrettyOutline>();
  outline.SetEffectDistance({2, 3});
  const UiMesh& mesh = image.Mesh();
  ASSERT_EQ(mesh.size(), 17 * 6u);
  const std::pair<size_t, glm::vec2> offsets[] = {{0, {0, 3}}, {4, {2, 0}}, {8, {0, -3}}, {12, {-2, 0}}, {16, {0, 0}}};
  for (const auto& [copy, offset] : offsets) {
    EXPECT_NEAR(mesh[6 * copy].position.x, -10 + offset.x, 1e-5) << copy;
    EXPECT_NEAR(mesh[6 * copy].position.y, -10 + offset.y, 1e-5) << copy;
  }
}

}  // namespace
}  // namespace ui
