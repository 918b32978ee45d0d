#include "engine/drawing/picture.h"

#include <SDL2/SDL_image.h>

#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/errors.h"
#include "engine/ui/layout_pass.h"

namespace engine {

void SavePicture(const std::filesystem::path& file) {
  const ScreenSize size = AppServices().screen.size;
  const SdlPtr<SDL_Surface> canvas(
      SDL_CreateRGBSurfaceWithFormat(0, size.width, size.height, 32, SDL_PIXELFORMAT_RGBA32));
  const SdlPtr<SDL_Renderer> renderer(canvas ? SDL_CreateSoftwareRenderer(canvas.get()) : nullptr);
  if (!renderer) throw Error(std::string("The screen can't be drawn: ") + SDL_GetError());
  {
    Painter painter(*renderer);
    UpdateCanvases();  // with the widths of the real font
    painter.DrawScreen();
    SDL_RenderPresent(renderer.get());
  }
  std::error_code ignored;
  std::filesystem::create_directories(file.parent_path(), ignored);
  if (IMG_SavePNG(canvas.get(), file.c_str()) != 0) {
    throw Error("The picture can't be written to " + file.string() + ": " + IMG_GetError());
  }
}

}  // namespace engine
