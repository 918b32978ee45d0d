// The running screen as a picture file, without a display.

#pragma once

#include <filesystem>

namespace engine {

// Writes a PNG as large as the client's screen; missing folders are made.
void SavePicture(const std::filesystem::path& file);

}  // namespace engine
