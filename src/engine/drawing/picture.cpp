#include "engine/drawing/picture.h"

#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/screenshot.h"
#include "engine/io/files.h"
#include "engine/ui/layout_pass.h"

namespace engine {

RenderTexturePtr CaptureScreen() {
  const ScreenFont font;
  UpdateCanvases();
  const ScreenSize size = AppServices().screen.size;
  Painter& painter = Painter::Current();
  painter.Submit(painter.BuildScreen(size.width, size.height));
  const auto picture = std::make_shared<RenderTexture>("screen", 0, 0);
  picture->width = size.width;
  picture->height = size.height;
  picture->pixels = painter.Screen().Read();
  return picture;
}

void SavePicture(const std::filesystem::path& file) {
  ReplaceFile(std::filesystem::absolute(file), Encode(std::move(*CaptureScreen()), PictureFormat::PNG));
}

}  // namespace engine
