// The folders of downloaded files and their URLs.

#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace assets {

struct GamePath {
  static std::filesystem::path RootDirectory();

  // The content server's address; initially that of the build information.
  static std::string& ContentServer();
  // The URL of a file. Pictures and scenes depend on the platform, sounds and movies don't.
  static std::string GetUrl(std::string_view hash);
  static std::string GetShareUrl(std::string_view hash);
};

}  // namespace assets
