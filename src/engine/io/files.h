// Reads and writes whole files; std::filesystem does the rest.

#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/errors.h"

namespace engine {

// A file couldn't be written: the disk is full, or its folder is read-only or missing.
struct WriteError : Error {
  using Error::Error;
};

// Returns none only if the file doesn't exist. Throws if it exists but can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

// Replaces a file atomically: after a crash it has either its old or its new content. Creates missing folders. Only the
// owner may read the file. If writing fails, throws a WriteError and keeps the old content.
void ReplaceFile(const std::filesystem::path& file, std::string_view content);

// Renames a damaged file instead of overwriting it: "save" becomes "save.damaged". Returns the new name.
std::filesystem::path SetAside(const std::filesystem::path& file);

}  // namespace engine
