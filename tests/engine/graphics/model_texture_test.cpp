#include "engine/graphics/model_texture.h"

#include <gtest/gtest.h>

#include "engine/graphics/image_file.h"
#include "engine/ui/drawn_texture.h"
#include "engine/ui/layout_values.h"

namespace engine {
namespace {

Bitmap Draw(const std::string& description, int width, int height) {
  TexturePtr texture;
  Layout::Parse(R"({ "name": "model", "size": [40, 40], )" + description + " }").Read(texture);
  return *Rasterize(*texture, width, height);
}

bool IsMostly(uint8_t Color32::* channel, const Color32& color) {
  return color.a == 255 && color.*channel > 100 && color.r + color.g + color.b < color.*channel * 2;
}

// A red ball in front of a green box. A blue ball is at the model's right, which is the viewer's left.
constexpr const char* kShapes = R"("model": [
  { "primitives": [ { "shape": "Sphere", "position": [0, 0, 2], "color": [1, 0, 0] },
                    { "size": [2, 2, 1], "color": [0, 1, 0] } ] },
  { "primitives": [ { "size": [0.5, 0.5, 0.5], "position": [1.5, 0, 0], "color": [0, 0, 1] } ] } ])";

TEST(ModelTexture, ShowsTheNearestSurface) {
  const Bitmap picture = Draw(std::string(kShapes) + R"(, "width": 4)", 40, 40);
  EXPECT_TRUE(IsMostly(&Color32::r, picture.At(20, 20)));
  EXPECT_TRUE(IsMostly(&Color32::g, picture.At(12, 12)));
  EXPECT_TRUE(IsMostly(&Color32::b, picture.At(5, 20)));
  EXPECT_EQ(picture.At(35, 20).a, 0);
  EXPECT_EQ(picture.At(20, 38).a, 0);
}

TEST(ModelTexture, FitsTheWholeModel) {
  const std::string svg = "<svg viewBox='0 0 8 8'><rect width='8' height='8' fill='#fff'/></svg>";
  const Bitmap picture = Draw(std::string(kShapes) + R"(, "backdrop": { "svg": ")" + svg + "\" }", 90, 60);
  EXPECT_EQ(picture.At(1, 58), (Color32{255, 255, 255, 255}));
  int blue = 0, green = 0;
  for (const Color32& pixel : picture.pixels) {
    blue += IsMostly(&Color32::b, pixel);
    green += IsMostly(&Color32::g, pixel);
  }
  EXPECT_GT(blue, 50);
  EXPECT_GT(green, blue * 4);
}

TEST(ModelTexture, TexturesMayBeTransparent) {
  const std::string svg = "<svg viewBox='0 0 2 2'><rect width='1' height='2' fill='#0000ff'/></svg>";
  const Bitmap picture = Draw(R"("width": 1, "model": [ { "primitives": [ { "color": [1, 0, 0] } ] },
    { "primitives": [ { "shape": "Quad", "position": [0, 0, 1], "angles": [0, 180, 0] } ], "texture": { "svg": ")" +
                                  svg + "\" } } ]",
                              40, 40);
  EXPECT_TRUE(IsMostly(&Color32::b, picture.At(10, 20)) != IsMostly(&Color32::b, picture.At(30, 20)));
  EXPECT_TRUE(IsMostly(&Color32::r, picture.At(10, 20)) != IsMostly(&Color32::r, picture.At(30, 20)));
}

// They would take gigabytes or hours.
TEST(ModelTexture, HugeShapesAreBounded) {
  EXPECT_EQ(
      Draw(R"("width": 1, "model": [{ "primitives": [{ "position": [1e12, 0, 0], "size": [1e9, 1, 1] }] }])", 8, 8)
          .At(4, 4)
          .a,
      0);
  TexturePtr glow;
  Layout::Parse(R"({ "name": "glow", "size": [8, 8],
                     "shapes": [{ "glow": [4, 4], "radius": 1e12, "colors": [[1, 1, 1]] }] })")
      .Read(glow);
  EXPECT_LT(dynamic_cast<const DrawnTexture&>(*glow).triangles.size(), 10'000);
}

}  // namespace
}  // namespace engine
