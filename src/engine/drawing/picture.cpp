/*
 * Draws a fresh frame and reads it back from the painter's own screen target. Canvases are updated
 * first, so that the frame is built from their current state.
 */
#include "engine/drawing/picture.h"

#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/png_file.h"
#include "engine/io/files.h"
#include "engine/ui/layout_pass.h"

namespace engine {

namespace {

const GpuTarget& DrawScreen() {
  const ScreenFont font;
  UpdateCanvases();
  const ScreenSize size = AppServices().screen.size;
  Painter& painter = Painter::Current();
  // The result can be ignored: if nothing differs, the target still holds the last frame, which is
  // the same picture.
  painter.Submit(painter.BuildScreen(size.width, size.height));
  return painter.Screen();
}

}  // namespace

RenderTexturePtr CaptureScreen() {
  const GpuTarget& screen = DrawScreen();
  const auto picture = std::make_shared<RenderTexture>("screen", 0, 0);
  picture->width = screen.Box().width;
  picture->height = screen.Box().height;
  picture->pixels = screen.Read();
  return picture;
}

void SavePicture(const std::filesystem::path& file) {
  const GpuTarget& screen = DrawScreen();
  const int width = screen.Box().width;
  // Reads one row at a time, so the picture never lies in memory as a whole.
  const auto row = [&screen, width](int y) { return screen.Read({0, y, width, 1}); };
  ReplaceFile(std::filesystem::absolute(file), EncodePng(width, screen.Box().height, row));
}

}  // namespace engine
