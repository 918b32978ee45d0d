// An OpenGL ES 3.0 context. It is current from its construction on, so there is one at a time.

#pragma once

#include <functional>
#include <memory>

struct SDL_Window;

namespace engine {

class GlContext {
 public:
  // Needs no display. Throws an Error that says what to install if there is no GL.
  static std::unique_ptr<GlContext> Headless();
  // None if the window can't have one.
  static std::unique_ptr<GlContext> ForWindow(SDL_Window& window);

  GlContext(bool hasWindow, std::function<void()> destroy) : hasWindow(hasWindow), destroy(std::move(destroy)) {}
  ~GlContext() { destroy(); }
  GlContext(const GlContext&) = delete;
  GlContext& operator=(const GlContext&) = delete;

  const bool hasWindow;

 private:
  std::function<void()> destroy;
};

}  // namespace engine
