// The running screen as a picture, with or without a display.

#pragma once

#include <filesystem>

#include "engine/graphics/render_texture.h"

namespace engine {

// As large as the client's screen.
RenderTexturePtr CaptureScreen();
// The same as a PNG; missing folders are made.
void SavePicture(const std::filesystem::path& file);

}  // namespace engine
