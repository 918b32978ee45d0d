#pragma once

#include <filesystem>

namespace engine {

// Makes new and renamed files in a folder survive a power failure.
void SyncFolder(const std::filesystem::path& folder);

}  // namespace engine
