#include "engine/drawing/window.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <map>

#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/errors.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

// A desk has room for less than a phone's screen.
constexpr int kWidth = 1280, kHeight = 720;

const std::map<SDL_Keycode, Key> kKeys = {
    {SDLK_ESCAPE, Key::Back}, {SDLK_AC_BACK, Key::Back}, {SDLK_BACKSPACE, Key::Backspace}, {SDLK_RETURN, Key::Return},
    {SDLK_UP, Key::Up},       {SDLK_DOWN, Key::Down},    {SDLK_RIGHT, Key::Right},         {SDLK_LEFT, Key::Left},
};

}  // namespace

struct Window::State {
  SdlPtr<SDL_Window> window;
  SdlPtr<SDL_Renderer> renderer;
  std::unique_ptr<Painter> painter;

  glm::vec2 ToScreen(int x, int y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(window.get(), &width, &height);
    return glm::vec2(x, height - y) * ScreenRect().Size() / glm::vec2(width, height);
  }

  void TakeSize() const {
    ScreenSize pixels;
    SDL_GetRendererOutputSize(renderer.get(), &pixels.width, &pixels.height);
    if (pixels.width > 0 && pixels.height > 0) AppServices().screen.SetDisplay(pixels);
  }

  void Take(const SDL_Event& event) const {
    Input& input = Input::Current();
    switch (event.type) {
      case SDL_QUIT:
        AppServices().life.Quit();
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) TakeSize();
        break;
      case SDL_MOUSEMOTION:
        input.PointerMove(Input::kMouse, ToScreen(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT) {
          input.PointerDown(Input::kMouse, ToScreen(event.button.x, event.button.y));
        } else {
          input.MouseButtonDown(event.button.button);
        }
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) {
          input.PointerUp(Input::kMouse, ToScreen(event.button.x, event.button.y));
        }
        break;
      case SDL_KEYDOWN:
        if (const auto key = kKeys.find(event.key.keysym.sym); key != kKeys.end()) input.KeyDown(key->second);
        break;
      case SDL_TEXTINPUT:
        input.Type(event.text.text);
        break;
      default:
        break;
    }
  }
};

// A desktop names its display; without one the library would draw where nobody sees it.
bool Window::IsPossible() {
  const bool isNamed = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
  return isNamed && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GetNumVideoDisplays() > 0;
}

Window::Window(const std::string& title) : state(std::make_unique<State>()) {
  if (!IsPossible()) throw Error(std::string("There is no display: ") + SDL_GetError());
  state->window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, kWidth, kHeight,
                                       SDL_WINDOW_RESIZABLE));
  if (state->window) state->renderer.reset(SDL_CreateRenderer(state->window.get(), -1, SDL_RENDERER_PRESENTVSYNC));
  if (!state->renderer) throw Error(std::string("The window can't be opened: ") + SDL_GetError());
  state->painter = std::make_unique<Painter>(*state->renderer);
  state->TakeSize();
}

Window::~Window() {
  state.reset();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::TakeInput() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) state->Take(event);
}

void Window::Show() {
  state->painter->DrawScreen();
  SDL_RenderPresent(state->renderer.get());
}

}  // namespace engine
