// Whole files at once. Everything else about files is std::filesystem's.

#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// None if there is no such file. Throws if it is there but cannot be read: then it must not be taken for missing.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

// After a crash the file holds either its old content or the new one, whole. Makes missing folders. Only the owner may
// read the file. Throws if the content did not reach the disk; the old one is still there then.
void ReplaceFile(const std::filesystem::path& file, std::string_view content);

// Makes room where a damaged file stands, without losing it: "save" becomes "save.damaged". Returns the new name.
std::filesystem::path SetAside(const std::filesystem::path& file);

}  // namespace engine
