/*
 * Runs an SDL window on a virtual display and checks both directions: events that reach the
 * screen, buttons and text fields, and frames that reach the window. Display must be created
 * before the window, because SDL reads the environment when it starts its video. Pushed events
 * wait in SDL's queue until TakeInput passes them on, and the widgets have reacted after the
 * following loop.Step. Show returns whether it brought a new frame to the window.
 */
#include "engine/drawing/window.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/device/operating_system.h"
#include "engine/drawing/painter.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "support/fake_services.h"
#include "support/ignored_leaks.h"

namespace engine {
namespace {

// A virtual display.
struct Display {
  explicit Display(const char* driver = "dummy") {
    setenv("SDL_VIDEODRIVER", driver, 1);
    for (const char* const name : {"DISPLAY", "WAYLAND_DISPLAY"}) setenv(name, "none", 1);
  }
  ~Display() {
    for (const char* const name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(name);
  }
};

// SDL numbers windows from 1. A test opens one window at a time, so the first number in use
// belongs to it. The result is null if no number from 1 to 9 is in use.
SDL_Window* OpenWindow() {
  for (uint32_t id = 1; id < 10; ++id) {
    if (SDL_Window* const window = SDL_GetWindowFromID(id)) return window;
  }
  return nullptr;
}

void Click(int x, int y) {
  SDL_Event event{};
  event.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = x, .y = y};
  SDL_PushEvent(&event);
  // Every member of the event union begins with the type, so the button and the place stay as they
  // are.
  event.type = SDL_MOUSEBUTTONUP;
  SDL_PushEvent(&event);
}

TEST(Window, NeedsAVisibleDisplay) {
  const Display display;
  // Without the dummy driver, SDL has to look for a real display, and the names set by Display
  // lead to none.
  unsetenv("SDL_VIDEODRIVER");
  EXPECT_FALSE(Window::Connect("Test"));
}

TEST(Window, ClicksMatchTheResizedScreen) {
  const Display display;
  const support::FakeServices services;
  FrameLoop loop;
  Window window("Test");
  RectTransform& corner = RectTransform::Of(SceneObject::Make("corner"));
  corner.SetPlace({{1, 0}, {1, 0}, {1, 0}, {0, 0}, {200, 100}});  // the lower right corner
  corner.Object().Add<Image>();
  int clicks = 0;
  corner.Object().Subscriptions() << corner.Object().Add<Button>().ObserveClick().Subscribe([&](auto) { ++clicks; });
  // At 1280 by 720 the button is 200 * 1280 / 1920 = 133 pixels wide, between 130 and 136. At 1280
  // by 540 the height decides the scale, 540 / 1080, which gives 100 pixels. At 800 by 1280 the
  // width decides again: 83 pixels.
  const struct {
    ScreenSize size;
    // Distance from the right edge: the button is 200 of 1920 units wide, or more on a wider display.
    int inside, outside;
  } cases[] = {{{1280, 720}, 130, 136}, {{960, 540}, 98, 102}, {{1280, 540}, 98, 102}, {{800, 1280}, 82, 85}};
  for (const auto& c : cases) {
    SDL_SetWindowSize(OpenWindow(), c.size.width, c.size.height);
    window.TakeInput();
    EXPECT_EQ(AppServices().screen.size, c.size);
    clicks = 0;
    for (const int fromRight : {c.inside, c.outside}) {
      // SDL counts y from the top, so this is 20 pixels above the lower edge, within the button's
      // height at each size.
      Click(c.size.width - fromRight, c.size.height - 20);
      window.TakeInput();
      loop.Step();
    }
    EXPECT_EQ(clicks, 1) << c.size.width << " by " << c.size.height;
    window.Show();
  }
}

// The first video driver supports OpenGL; with the second one, frames are copied into the window.
TEST(Window, DrawsOnlyChangedFrames) {
  const support::IgnoredLeaks inMesasDriver;
  for (const char* const driver : {"offscreen", "dummy"}) {
    const Display display(driver);
    const support::FakeServices services;
    FrameLoop loop;
    Window window("Test");
    Image& image = SceneObject::Make("image").Add<Image>();
    EXPECT_TRUE(window.Show()) << driver;
    loop.Step();
    EXPECT_FALSE(window.Show()) << driver;
    image.SetColor({1, 0, 0});
    EXPECT_TRUE(window.Show()) << driver;

    // A still screen is checked less often, but a change soon becomes visible.
    for (int frame = 0; frame < 20; ++frame) EXPECT_FALSE(window.Show());
    image.SetColor({0, 1, 0});
    // Counts the frames up to the one that shows the change; the limit of 10 ends the loop if none
    // does.
    int frames = 1;
    while (!window.Show() && frames < 10) ++frames;
    EXPECT_LE(frames, 4) << driver;
  }
}

TEST(Window, EnlargesFramesWithALowerResolution) {
  const support::IgnoredLeaks inMesasDriver;
  for (const char* const driver : {"offscreen", "dummy"}) {
    const Display display(driver);
    const support::FakeServices services;
    FrameLoop loop;
    Window window("Test");
    Image& image = SceneObject::Make("image").Add<Image>();
    image.Rectangle().Fill();
    image.SetColor({1, 0, 0});
    // Only the width is limited in effect: 640 pixels at the proportions of 16 to 9 give 360 rows.
    AppServices().screen.SetLimit({640, 10000});
    loop.Step();
    EXPECT_TRUE(window.Show()) << driver;
    EXPECT_EQ(Painter::Current().Screen().Box(), (PixelBox{0, 0, 640, 360})) << driver;
    if (driver != std::string_view("dummy")) continue;
    const SDL_Surface& shown = *SDL_GetWindowSurface(OpenWindow());
    // The last pixel of the last row, which a frame of 640 by 360 reaches only if it is enlarged.
    // The pitch is in bytes, hence the byte pointer.
    const auto* const corner = static_cast<const uint8_t*>(shown.pixels) + (shown.h - 1) * shown.pitch;
    uint8_t red = 0, green = 0, blue = 0;
    SDL_GetRGB(reinterpret_cast<const uint32_t*>(corner)[shown.w - 1], shown.format, &red, &green, &blue);
    EXPECT_EQ(std::tuple(red, green, blue), std::tuple(255, 0, 0));
  }
}

TEST(Window, MayLetTheScreenSleep) {
  const Display display;
  const support::FakeServices services;
  FrameLoop loop;
  Window window("Test");
  for (const bool maySleep : {true, false}) {
    AppServices().screen.maySleep = maySleep;
    window.TakeInput();
    EXPECT_EQ(SDL_IsScreenSaverEnabled(), maySleep ? SDL_TRUE : SDL_FALSE);
  }
}

TEST(Window, PausesTheAppWhileMinimized) {
  const Display display;
  const support::FakeServices services;
  FrameLoop loop;
  Window window("Test");
  std::vector<bool> pauses;
  const auto heard = AppServices().life.ObservePause().Subscribe([&](bool isPaused) { pauses.push_back(isPaused); });
  // The app wasn't paused before, so the first event must not be reported as the end of a pause.
  for (const auto event : {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
    SDL_Event change{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<uint8_t>(event)}};
    SDL_PushEvent(&change);
  }
  window.TakeInput();
  EXPECT_EQ(pauses, (std::vector{true, false}));
  // The subscriber writes to pauses, which is destroyed before the services it listens to.
  heard.Dispose();
}

TEST(Window, CopiesToTheClipboard) {
  const Display display;
  const support::FakeServices services;
  FrameLoop loop;
  const Window window("Test");
  Services desktop;
  UseLinuxServices(desktop);
  desktop.system->CopyToClipboard("the player's identifier");
  // SDL hands over a copy that the caller has to release with SDL_free.
  const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
  EXPECT_STREQ(copied.get(), "the player's identifier");
}

TEST(Window, ReportsKeysTextAndTheWheel) {
  const Display display;
  const support::FakeServices services;
  FrameLoop loop;
  Window window("Test");
  const auto send = [&](SDL_Event event) {
    SDL_PushEvent(&event);
    window.TakeInput();
    loop.Step();
  };
  InputField& field = SceneObject::Make("name").Add<InputField>();
  field.Object().Add<Image>().Rectangle().Fill();
  // These events stay in the queue until the first send, which takes them before its text. The
  // field is therefore selected by the time the text arrives.
  Click(100, 100);
  send({.text = {.type = SDL_TEXTINPUT, .text = "Añ"}});
  // The letter ñ takes two bytes in UTF-8, and one key press has to remove both.
  send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_BACKSPACE}}});
  EXPECT_EQ(field.String(), "A");
  send({.key = {.type = SDL_KEYUP, .keysym = {.sym = SDLK_BACKSPACE}}});
  EXPECT_EQ(field.String(), "A");  // once for each key press
  send({.key = {.type = SDL_KEYDOWN, .repeat = 1, .keysym = {.sym = SDLK_LEFT}}});
  send({.text = {.type = SDL_TEXTINPUT, .text = "x"}});
  EXPECT_EQ(field.String(), "xA") << "keys that are held count in texts";

  // On a Cyrillic keyboard, Ctrl+A selects all and must not type the letter that is also reported.
  SDL_SetModState(KMOD_LCTRL);
  send({.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = SDL_SCANCODE_A, .sym = 0x444, .mod = KMOD_LCTRL}}});
  send({.text = {.type = SDL_TEXTINPUT, .text = "ф"}});
  SDL_SetModState(KMOD_NONE);
  send({.text = {.type = SDL_TEXTINPUT, .text = "ж"}});
  // If ф had been typed, this would be "фж"; without the selection, ж would stand after the x, in
  // "xжA".
  EXPECT_EQ(field.String(), "ж");

  const SDL_Event wheelDown{.wheel = {.type = SDL_MOUSEWHEEL, .preciseY = -1}};
  // There is no list yet, so the wheel counts as a pinch. Below, the same event scrolls the list
  // instead.
  send(wheelDown);
  EXPECT_LT(Input::Current().Pinch(), 1);

  ScrollArea& list = field.Object().Add<ScrollArea>();
  RectTransform& rows = RectTransform::Of(SceneObject::Make("rows", &list.Object()));
  rows.SetPlace({{0, 1}, {1, 1}, {0, 1}, {0, 0}, {0, 5000}});
  list.SetContent(&rows);
  send(wheelDown);
  EXPECT_GT(rows.AnchoredPosition().y, 0);
  EXPECT_EQ(Input::Current().Pinch(), 1) << "the list took it";
}

}  // namespace
}  // namespace engine
