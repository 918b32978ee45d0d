/*
 * Derives the download folder and the URLs of files from their hash.
 */
#include "assets/downloads/game_path.h"

#include "app/build_information/build_information.h"
#include "engine/device/device.h"
#include "engine/io/folders.h"
#include "engine/text/format.h"

namespace assets {

using engine::Format;

std::filesystem::path GamePath::RootDirectory() { return engine::AppFolders().persistent / "Assets"; }

std::string& GamePath::ContentServer() {
  // Filled at the first call and returned by reference, so assigning to it redirects all URLs
  // built afterwards, while those already built keep the old address.
  static std::string address = app::BuildInformation::Instance().cdnUri;
  return address;
}
std::string GamePath::GetUrl(std::string_view hash) {
  return Format("{0}/{1}/{2}", ContentServer(), engine::PlatformName, hash);
}
std::string GamePath::GetShareUrl(std::string_view hash) { return Format("{0}/share/{1}", ContentServer(), hash); }

}  // namespace assets
