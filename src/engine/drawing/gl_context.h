// An OpenGL ES 3.0 context. It becomes current when it is constructed, so only one can exist at a time.

#pragma once

#include <functional>
#include <memory>

struct SDL_Window;

namespace engine {

class GlContext {
 public:
  // Creates a context without a display. If OpenGL is missing, the thrown Error says what to install.
  static std::unique_ptr<GlContext> Headless();
  // Returns null if the window doesn't support OpenGL.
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
