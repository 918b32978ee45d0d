#pragma once

#include <filesystem>

namespace engine {

// New names in a folder outlast a power cut only after this.
void SyncFolder(const std::filesystem::path& folder);

}  // namespace engine
