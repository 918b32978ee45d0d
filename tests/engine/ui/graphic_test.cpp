// Tests of the meshes of images and texts.

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/outline.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

// Each test gets its own loop, and the objects that Make creates take their lower left corner as
// pivot, so expected positions start at 0, 0.
class Graphics : public testing::Test {
 protected:
  template <class T>
  static T& Make(glm::vec2 size) {
    T& graphic = SceneObject::Make("graphic").Add<T>();
    graphic.Rectangle().SetPlace({.pivot = {0, 0}, .sizeDelta = size});
    return graphic;
  }
  // Takes six vertices for each quad and reads the first and third, which are the lower left and
  // the upper right corner.
  static Rect Quad(const UiMesh& mesh, size_t index) {
    const auto &low = mesh[6 * index].position, &high = mesh[6 * index + 2].position;
    return Rect::Between(low, high);
  }

  FrameLoop loop;
  // The borders are left 10, bottom 5, right 20 and top 5, all different across the width so that
  // swapped sides would show.
  const SpritePtr sprite = Sprite::Of(std::make_shared<Texture>("frame", 40, 20), {10, 5, 20, 5});
};

TEST_F(Graphics, ImagesFollowTheirType) {
  auto& image = Make<Image>({100, 50});
  image.SetSprite(sprite);
  EXPECT_EQ(image.Mesh().size(), 6u);
  image.SetType(ImageType::Sliced);
  ASSERT_EQ(image.Mesh().size(), 54u);
  // Quads are ordered by column, so index 4 is the centre: 100 - 10 - 20 = 70 wide and 50 - 5 - 5
  // = 40 high.
  EXPECT_EQ(Quad(image.Mesh(), 4), (Rect{10, 5, 70, 40}));
  EXPECT_EQ(image.Mesh()[24].uv[0], glm::vec4(0.25f, 0.25f, 0, 0));

  image.Rectangle().SetSize({15, 50});  // too narrow, so the borders shrink
  // Borders of 10 and 20 are scaled by 15 / 30 to 5 and 10, which leaves a centre of no width; the
  // height still has room and keeps its borders.
  EXPECT_EQ(Quad(image.Mesh(), 4), (Rect{5, 5, 0, 40}));
  image.SetFillCenter(false);
  EXPECT_EQ(image.Mesh().size(), 48u);

  image.SetNativeSize();
  image.SetType(ImageType::Filled);
  image.SetFillAmount(0.25f);
  EXPECT_EQ(Quad(image.Mesh(), 0), (Rect{0, 0, 10, 20}));
  image.SetType(ImageType::Tiled);
  image.Rectangle().SetSize({100, 20});
  // The texture is 40 wide, so a width of 100 repeats it 100 / 40 = 2.5 times through coordinates
  // above 1.
  EXPECT_EQ(image.Mesh()[2].uv[0], glm::vec4(2.5f, 1, 0, 0));
}

TEST_F(Graphics, TextsHaveAQuadForEachLetter) {
  auto& text = Make<Text>({100, 60});
  text.SetStyle({.size = 20});
  text.SetText("two lines");  // 90 units wide
  EXPECT_EQ(Quad(text.Mesh(), 0), (Rect{5, 20, 10, 20}));
  text.Rectangle().SetWidth(60);
  ASSERT_EQ(text.Mesh().size(), 8 * kGlyphVertices);
  // The space at the break gets no quad, so index 4 is the "i" of "lines", the second letter of a
  // line that starts at (60 - 50) / 2 = 5.
  EXPECT_EQ(Quad(text.Mesh(), 4), (Rect{15, 10, 10, 20}));
  EXPECT_EQ(text.PreferredWidth(), 90);
  EXPECT_EQ(text.PreferredHeight(), 40);
}

struct Shift : MeshEffect {
  void ModifyMesh(UiMesh& mesh) override {
    for (auto& vertex : mesh) vertex.position.x += 100;
  }
};

TEST_F(Graphics, EffectsApplyInOrder) {
  auto& image = Make<Image>({10, 10});
  image.SetColor({1, 1, 1, 0.5f});
  auto& outline = image.Object().Add<Outline>();
  outline.SetEffectColor(kBlack);
  outline.SetEffectDistance({1, 2});
  auto& shift = image.Object().Add<Shift>();
  // Four shifted copies and the image itself make five quads; the image comes last and so lies on
  // top.
  ASSERT_EQ(image.Mesh().size(), 30u);
  EXPECT_EQ(Quad(image.Mesh(), 0), (Rect{101, 2, 10, 10}));
  // The outline's alpha is multiplied by that of the image: 1 * 0.5 gives 128.
  EXPECT_EQ(image.Mesh()[0].color, (Color32{0, 0, 0, 128}));
  EXPECT_EQ(Quad(image.Mesh(), 4), (Rect{100, 0, 10, 10}));
  EXPECT_EQ(image.Mesh()[29].color, (Color32{255, 255, 255, 128}));

  shift.SetEnabled(false);
  EXPECT_EQ(Quad(image.Mesh(), 4), (Rect{0, 0, 10, 10}));
}

}  // namespace
}  // namespace engine
