#include "engine/drawing/window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cstdlib>
#include <map>

#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/errors.h"
#include "engine/graphics/image_file.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

constexpr int kWindowWidth = 1280, kWindowHeight = 720;
constexpr int kSmallestWidth = 640, kSmallestHeight = 360;  // the smallest size with readable texts

const std::map<SDL_Keycode, Key> kKeys = {
    {SDLK_ESCAPE, Key::Back},   {SDLK_AC_BACK, Key::Back},  {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete}, {SDLK_RETURN, Key::Return}, {SDLK_KP_ENTER, Key::Return},
    {SDLK_TAB, Key::Tab},       {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
    {SDLK_UP, Key::Up},         {SDLK_DOWN, Key::Down},     {SDLK_RIGHT, Key::Right},
    {SDLK_LEFT, Key::Left},     {SDLK_a, Key::A},           {SDLK_c, Key::C},
    {SDLK_x, Key::X},
};

// Shortcuts are Latin letters. On a keyboard with another script, the key's position determines the letter.
SDL_Keycode CodeOf(const SDL_Keysym& key) {
  const bool isForeignLetter = key.sym > 127 && !(key.sym & SDLK_SCANCODE_MASK);
  const bool isLetterKey = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
  return isForeignLetter && isLetterKey ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

// Some keyboards also report a letter with Ctrl as text, which must be ignored. Ctrl with Alt types the third symbol of
// a key, so it isn't a shortcut.
bool IsShortcut(int modifiers) { return (modifiers & KMOD_CTRL) && !(modifiers & KMOD_ALT); }

void TakeKey(const SDL_KeyboardEvent& event) {
  Input& input = Input::Current();
  const SDL_Keycode code = CodeOf(event.keysym);
  const auto isHeld = [&event](int modifier) { return (event.keysym.mod & modifier) != 0; };
  if (code == SDLK_v && isHeld(KMOD_CTRL)) {
    const std::unique_ptr<char, decltype(&SDL_free)> pasted(SDL_GetClipboardText(), SDL_free);
    std::string text = pasted ? pasted.get() : "";
    std::erase(text, '\b');  // otherwise it would be typed as a character
    input.Type(std::move(text));
  }
  const auto key = kKeys.find(code);
  if (key != kKeys.end())
    input.KeyDown(key->second,
                  {.shift = isHeld(KMOD_SHIFT), .control = isHeld(KMOD_CTRL), .isRepeated = event.repeat != 0});
}

// Returns the largest size for which the desktop has room, including the title bar.
ScreenSize SizeToOpen() {
  constexpr float kTitleBar = 40;
  SDL_Rect desktop{0, 0, kWindowWidth, kWindowHeight + int(kTitleBar)};
  SDL_GetDisplayUsableBounds(0, &desktop);
  const float scale = std::min({1.f, float(desktop.w) / kWindowWidth, (float(desktop.h) - kTitleBar) / kWindowHeight});
  return {std::max(int(kWindowWidth * scale), kSmallestWidth), std::max(int(kWindowHeight * scale), kSmallestHeight)};
}

void SetIcon(SDL_Window& window) {
  constexpr int kSize = 64;
  std::optional<Bitmap> icon = Rasterize(*LoadTexture("Pictures/Icon"), kSize, kSize);
  if (!icon) return;
  for (int low = 0, high = kSize - 1; low < high; ++low, --high)  // icons begin at the top row
    std::swap_ranges(&icon->At(0, low), &icon->At(0, low) + kSize, &icon->At(0, high));
  const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
      SDL_CreateRGBSurfaceWithFormatFrom(icon->pixels.data(), kSize, kSize, 32, kSize * int{sizeof(Color32)},
                                         SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  SDL_SetWindowIcon(&window, surface.get());
}

}  // namespace

struct Window::State {
  std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window{nullptr, SDL_DestroyWindow};
  bool hasGl = false;  // without OpenGL, frames are copied from memory
  bool isMinimized = false;
  ScreenSize pixels;
  glm::vec2 mouse{0};
  ScreenFont font;
  int equalFrames = 0;  // unchanged frames since the last change or input

  void Open(const std::string& title, uint32_t flags) {
    const ScreenSize size = SizeToOpen();
    window.reset();
    window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width,
                                  size.height, SDL_WINDOW_RESIZABLE | flags));
    if (!window) return;
    SDL_SetWindowMinimumSize(window.get(), kSmallestWidth, kSmallestHeight);
    SetIcon(*window);
  }

  glm::vec2 MoveMouse(int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(window.get(), &width, &height);
    mouse = glm::vec2(x, height - y) * ScreenRect().Size() / glm::vec2(width, height);
    return mouse;
  }

  void TakeSize() {
    (hasGl ? SDL_GL_GetDrawableSize : SDL_GetWindowSize)(window.get(), &pixels.width, &pixels.height);
    if (pixels.width > 0 && pixels.height > 0) AppServices().screen.SetDisplay(pixels);
  }

  void TakeWindow(uint8_t event) {
    if (event == SDL_WINDOWEVENT_SIZE_CHANGED) TakeSize();
    if (event == SDL_WINDOWEVENT_FOCUS_LOST || event == SDL_WINDOWEVENT_MINIMIZED) Input::Current().LosePointers();
    // A minimised window counts as an app in the background.
    const bool isGone = event == SDL_WINDOWEVENT_MINIMIZED;
    if (isGone != isMinimized && (isGone || event == SDL_WINDOWEVENT_RESTORED)) {
      isMinimized = isGone;
      AppServices().life.SetPaused(isGone);
    }
    Painter::Current().ForgetLastFrame();  // the window may have lost its content
  }

  void TakeButton(const SDL_MouseButtonEvent& event) {
    Input& input = Input::Current();
    const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
    const glm::vec2 point = MoveMouse(event.x, event.y);
    // Input methods show their suggestions beside this rectangle, where the player clicked the field.
    const SDL_Rect place{event.x, event.y, 1, 40};
    if (isDown) SDL_SetTextInputRect(&place);
    if (event.button == SDL_BUTTON_LEFT)
      return isDown ? input.PointerDown(Input::kMouse, point) : input.PointerUp(Input::kMouse, point);
    if (isDown) input.MouseButtonDown(event.button);
  }

  void Take(const SDL_Event& event) {
    Input& input = Input::Current();
    switch (event.type) {
      case SDL_QUIT:
        return AppServices().life.Quit();
      case SDL_WINDOWEVENT:
        return TakeWindow(event.window.event);
      case SDL_MOUSEMOTION:
        return input.PointerMove(Input::kMouse, MoveMouse(event.motion.x, event.motion.y));
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        return TakeButton(event.button);
      case SDL_MOUSEWHEEL:
        return input.Wheel(mouse, {event.wheel.preciseX, event.wheel.preciseY});
      case SDL_KEYDOWN:
        return TakeKey(event.key);
      case SDL_TEXTINPUT:
        if (!IsShortcut(SDL_GetModState())) input.Type(event.text.text);
        return;
      default:
        return;
    }
  }

  // Frames may have a lower resolution than the window, which the player selects.
  void Present(const GpuTarget& target) const {
    if (hasGl) {
      target.CopyToWindow(pixels.width, pixels.height);
      return SDL_GL_SwapWindow(window.get());
    }
    std::vector<Color32> drawn = target.Read();
    const int width = target.Box().width, height = target.Box().height;
    const auto row = [&](int y) { return drawn.begin() + int64_t(y) * width; };
    for (int low = 0, high = height - 1; low < high; ++low, --high) std::swap_ranges(row(low), row(low + 1), row(high));
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> frame(
        SDL_CreateRGBSurfaceWithFormatFrom(drawn.data(), width, height, 32, width * int{sizeof(Color32)},
                                           SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    SDL_SetSurfaceBlendMode(frame.get(), SDL_BLENDMODE_NONE);
    SDL_BlitScaled(frame.get(), nullptr, SDL_GetWindowSurface(window.get()), nullptr);
    SDL_UpdateWindowSurface(window.get());
  }
};

// Some X servers restart when their last client leaves, so the connection isn't closed before the window.
bool Window::Connect(const std::string& appName) {
  // Some task bars show the application's name instead of the title. SDL reads it from the environment.
  for (const char* const name : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})
    setenv(name, appName.c_str(), 0);
  SDL_SetHint(SDL_HINT_APP_NAME, appName.c_str());  // volume controls show it
  // Without a display, the other drivers open an invisible window. Wayland prints an error if there is no session.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, getenv("XDG_RUNTIME_DIR") ? "x11,wayland" : "x11");
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");                // the input method shows the text being composed
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // keeps the desktop's compositor on
  return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GetNumVideoDisplays() > 0;
}

Window::Window(const std::string& title) : state(std::make_unique<State>()) {
  if (!Connect(title)) throw Error(std::string("There is no display: ") + SDL_GetError());
  Painter::Release();
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
    SDL_GL_SetAttribute(channel, 8);
  state->Open(title, SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
  auto context = state->window ? GlContext::ForWindow(*state->window) : nullptr;
  state->hasGl = context != nullptr;
  if (!state->hasGl) {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // otherwise SDL would make its own context current
    state->Open(title, 0);
  }
  if (!state->window) throw Error(std::string("The window can't be opened: ") + SDL_GetError());
  Painter::Install(state->hasGl ? std::move(context) : GlContext::Headless());
  state->TakeSize();
}

Window::~Window() {
  Painter::Release();
  state.reset();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::TakeInput() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    state->Take(event);
    state->equalFrames = 0;
  }
  const bool maySleep = AppServices().screen.maySleep || state->isMinimized;
  if (maySleep != SDL_IsScreenSaverEnabled()) maySleep ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

bool Window::Show() {
  const auto [width, height] = state->pixels;
  if (width < 1 || height < 1 || (SDL_GetWindowFlags(state->window.get()) & SDL_WINDOW_MINIMIZED)) return false;
  // Skip unchanged frames: a still screen is drawn less often, which delays a change without input by up to 50 ms.
  constexpr int kStill = 6, kInterval = 4;
  if (++state->equalFrames > kStill && state->equalFrames % kInterval != 0) return false;
  const ScreenSize size = AppServices().screen.size;
  Painter& painter = Painter::Current();
  if (!painter.Submit(painter.BuildScreen(size.width, size.height))) return false;
  state->equalFrames = 0;
  state->Present(painter.Screen());
  return true;
}

}  // namespace engine
