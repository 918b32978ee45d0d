#include "world/server/notice_pages.h"

#include "engine/io/files.h"

namespace world {

NoticePages::NoticePages(const std::filesystem::path& folder) {
  if (!std::filesystem::is_directory(folder)) return;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (!file.is_regular_file()) continue;
    std::filesystem::path name = file.path().lexically_relative(folder);
    const bool isPicture = name.extension() == ".svg";
    if (!isPicture) name.replace_extension();
    pages[std::string(kRoot) + name.generic_string()] = {
        .body = engine::ReadFile(file.path()).value(),
        .headers = {{"Content-Type", isPicture ? "image/svg+xml" : "text/html; charset=utf-8"}}};
  }
}

loopback::HttpAnswer NoticePages::Answer(const std::string& path) const {
  const auto found = pages.find(path);
  return found == pages.end() ? loopback::Fails(404) : found->second;
}

}  // namespace world
