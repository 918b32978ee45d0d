// Where downloaded files lie, and where they come from.

#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace assets {

struct GamePath {
  static std::filesystem::path RootDirectory();

  // The address of the content server; at first the one that the build names.
  static std::string& ContentServer();
  // A file on it: pictures and scenes of this platform, or sounds and movies, which all platforms share.
  static std::string GetUrl(std::string_view hash);
  static std::string GetShareUrl(std::string_view hash);
};

}  // namespace assets
