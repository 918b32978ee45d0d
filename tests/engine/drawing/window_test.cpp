#include "engine/drawing/window.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "support/fake_services.h"

namespace engine {
namespace {

// A display that nobody sees.
struct Display {
  Display() {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("DISPLAY", "none", 1);
  }
  ~Display() {
    unsetenv("SDL_VIDEODRIVER");
    unsetenv("DISPLAY");
  }
};

void Click(int x, int y) {
  SDL_Event event{};
  event.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = x, .y = y};
  SDL_PushEvent(&event);
  event.type = SDL_MOUSEBUTTONUP;
  SDL_PushEvent(&event);
}

TEST(Window, ScreensFollowItsSizeAndAreClickedWhereTheyAreSeen) {
  const Display display;
  const support::FakeServices services;
  FrameLoop loop;
  Window window("Test");
  RectTransform& corner = RectTransform::Of(SceneObject::Make("corner"));
  corner.SetPlace({{1, 0}, {1, 0}, {1, 0}, {0, 0}, {200, 100}});  // the lower right one
  corner.Object().Add<Image>();
  int clicks = 0;
  corner.Object().Subscriptions() << corner.Object().Add<Button>().ObserveClick().Subscribe([&](auto) { ++clicks; });
  const struct {
    ScreenSize size;
    int inside, outside;  // from the right edge: the button is 200 of 1920 wide, or more on a flatter display
  } cases[] = {{{1280, 720}, 130, 136}, {{960, 540}, 98, 102}, {{1280, 540}, 98, 102}, {{800, 1280}, 82, 85}};
  for (const auto& c : cases) {
    SDL_SetWindowSize(SDL_GetWindowFromID(1), c.size.width, c.size.height);
    window.TakeInput();
    EXPECT_EQ(AppServices().screen.size, c.size);
    clicks = 0;
    for (const int fromRight : {c.inside, c.outside}) {
      Click(c.size.width - fromRight, c.size.height - 20);
      window.TakeInput();
      loop.Step();
    }
    EXPECT_EQ(clicks, 1) << c.size.width << " by " << c.size.height;
    window.Show();
  }
}

}  // namespace
}  // namespace engine
