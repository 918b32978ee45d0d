#include "engine/drawing/picture.h"

#include <SDL2/SDL_image.h>
#include <gtest/gtest.h>

#include "engine/device/services.h"
#include "engine/drawing/font.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "support/fake_services.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

class Poster : public Component {
 public:
  Ref<Canvas> canvas{this, "canvas"};
  Ref<RectMask> window{this, "window", Under{"canvas"}};
  Ref<Image> red{this, "red", Under{"window"}};
  Ref<Text> title{this, "title", Under{"canvas"}};
};

uint32_t PixelAt(SDL_Surface& picture, int x, int yFromBelow) {
  const auto* const rows = static_cast<const uint8_t*>(picture.pixels);
  uint32_t pixel = 0;
  std::memcpy(&pixel, rows + (picture.h - 1 - yFromBelow) * picture.pitch + x * 4, 4);
  return pixel;
}

TEST(Picture, ShowsWhatMasksLeaveInThePlacesOfTheScreen) {
  const support::TemporaryFolder folder;
  const support::FakeServices services;
  AppServices().screen.SetDisplay({960, 540});  // half as large as what screens are drawn for
  FrameLoop loop;
  Poster& poster = Build<Poster>();
  poster.canvas->Rectangle().Fill();
  poster.window->Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {100, 100}, {200, 200}});
  poster.red->Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {100, 0}, {400, 100}});  // reaches out to the right
  poster.red->SetColor({1, 0, 0, 1});
  poster.title->SetText("Guild war");
  loop.Step();
  SavePicture(folder.path / "new" / "poster.png");

  const SdlPtr<SDL_Surface> loaded(IMG_Load((folder.path / "new" / "poster.png").c_str()));
  ASSERT_TRUE(loaded);
  const SdlPtr<SDL_Surface> picture(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0));
  EXPECT_EQ(picture->w, 960);
  constexpr uint32_t kRed = 0xff0000ff;
  EXPECT_EQ(PixelAt(*picture, 125, 75), kRed);
  EXPECT_NE(PixelAt(*picture, 125, 125), kRed);
  EXPECT_NE(PixelAt(*picture, 175, 75), kRed);
}

}  // namespace
}  // namespace engine
