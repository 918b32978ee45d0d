// Decodes and draws PNG and JPEG pictures, which bundles and pages of notices contain.

#include "engine/drawing/screenshot.h"
#include "engine/graphics/image_file.h"
#include "engine/graphics/render_texture.h"
#include "support/fuzzer.h"

std::vector<std::string> fuzz::Seeds() {
  const engine::RenderTexture small("small", 12, 9);
  return {Encode(small, engine::PictureFormat::PNG), Encode(small, engine::PictureFormat::JPG)};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  engine::Rasterize(*engine::ReadTexture("picture", input), 32, 32);
}
