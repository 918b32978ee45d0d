// Captures the running client's screen, with or without a display.

#pragma once

#include <filesystem>

#include "engine/graphics/render_texture.h"

namespace engine {

// Returns a picture in the size of the client's screen.
RenderTexturePtr CaptureScreen();
// Saves the screen as a PNG file and creates missing folders.
void SavePicture(const std::filesystem::path& file);

}  // namespace engine
