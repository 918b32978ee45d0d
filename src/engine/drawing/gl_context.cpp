/*
 * Creates OpenGL ES contexts, through EGL without a window or through SDL for a window. Each
 * factory passes GlContext a function that undoes its own setup, so the destructor needn't know
 * the library.
 */
#include "engine/drawing/gl_context.h"

#define EGL_NO_X11
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <SDL2/SDL_video.h>

#include "engine/errors.h"

namespace engine {

std::unique_ptr<GlContext> GlContext::Headless() {
  constexpr EGLint kVersion[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
  const EGLDisplay display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
  const bool started = eglInitialize(display, nullptr, nullptr) && eglBindAPI(EGL_OPENGL_ES_API);
  // No framebuffer configuration is chosen, because this context has no surface and draws to
  // framebuffer objects only.
  const EGLContext context = started ? eglCreateContext(display, EGL_NO_CONFIG_KHR, nullptr, kVersion) : nullptr;
  if (!context || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context))
    throw Error("Nothing can be drawn: there is no OpenGL ES 3.0. Install libegl-mesa0 and libgl1-mesa-dri.");
  return std::make_unique<GlContext>(false, [display, context] {
    // A context that is still current would only be marked for destruction, so it is released
    // first.
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display, context);
  });
}

std::unique_ptr<GlContext> GlContext::ForWindow(SDL_Window& window) {
  const SDL_GLContext context = SDL_GL_CreateContext(&window);
  if (!context) return nullptr;
  SDL_GL_SetSwapInterval(1);
  return std::make_unique<GlContext>(true, [context] { SDL_GL_DeleteContext(context); });
}

}  // namespace engine
