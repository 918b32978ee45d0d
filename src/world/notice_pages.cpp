/*
 * Reads a folder's files into memory once and answers requests by looking up their path in that
 * map. Changed files show only in a new NoticePages.
 */
#include "world/notice_pages.h"

#include "engine/io/files.h"

namespace world {

NoticePages::NoticePages(const std::filesystem::path& folder) {
  // Without the folder the map stays empty, and every path gets a 404.
  if (!std::filesystem::is_directory(folder)) return;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (!file.is_regular_file()) continue;
    const std::string name = file.path().lexically_relative(folder).replace_extension().generic_string();
    pages[std::string(kRoot) + name] = engine::ReadFile(file.path()).value();
  }
}

loopback::HttpAnswer NoticePages::Answer(const std::string& path) const {
  const auto found = pages.find(path);
  if (found == pages.end()) return loopback::Fails(404);
  return {.body = found->second, .headers = {{"Content-Type", "text/html; charset=utf-8"}}};
}

}  // namespace world
