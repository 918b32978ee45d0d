#include "assets/icons/guild_symbol.h"

#include <gmock/gmock.h>

#include "engine/drawing/screenshot.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/image.h"

namespace assets {
namespace {

struct TextureMakerTest : testing::Test {
  TextureMakerTest() {
    engine::CameraDrawing() = [this](engine::Camera& camera) {
      ++drawn;
      engine::DrawIntoTarget(camera);
    };
  }
  ~TextureMakerTest() override { engine::CameraDrawing() = nullptr; }

  int drawn = 0;
  engine::FrameLoop loop;
  engine::Image& screen = engine::Build<engine::Image>();  // fills the screen, but mustn't appear on icons
  GuildSymbolTextureMaker& maker = engine::Build<GuildSymbolTextureMaker>();
};

TEST_F(TextureMakerTest, EqualSymbolsShareATexture) {
  const auto clear = std::make_shared<engine::Bitmap>("clear", 1, 1);
  const GuildSymbolData red{3, 4, 0xFF0000FF, clear, clear};
  EXPECT_FALSE(maker.IsCache(red));
  const auto texture = std::dynamic_pointer_cast<const engine::RenderTexture>(maker.GetTexture(red));
  for (const int column : {10, 64, 118})
    EXPECT_EQ(texture->pixels[64 * 128 + column], (engine::Color32{255, 0, 0, 255})) << "the ground fills it";
  EXPECT_TRUE(maker.IsCache(red));
  EXPECT_EQ(maker.GetTexture({3, 4, 0xFF0000FF}), texture);
  EXPECT_EQ(drawn, 1);
  EXPECT_THAT(engine::DrawingOrder(), testing::ElementsAre(&screen)) << "players don't see how it is done";

  for (const GuildSymbolData& other :
       {GuildSymbolData{3 + 256, 4, 0xFF0000FF}, {3, 5, 0xFF0000FF}, {3, 4, 0xFE0000FF}}) {
    EXPECT_TRUE(red.IsDifference(other));
    EXPECT_NE(maker.GetTexture(other), texture);
  }
}

TEST_F(TextureMakerTest, LimitsUnusedTextures) {
  maker.GetTexture({1, 2, 0xFF0000FF});
  std::vector<engine::TexturePtr> held;
  for (uint32_t symbol = 1; symbol <= 34; ++symbol) held.push_back(maker.GetTexture({symbol, 1, 0xFF0000FF}));
  EXPECT_TRUE(maker.IsCache({1, 1, 0xFF0000FF}));
  EXPECT_FALSE(maker.IsCache({1, 2, 0xFF0000FF}));
}

}  // namespace
}  // namespace assets
