#include "world/server/notice_pages.h"

#include <algorithm>

#include "engine/io/files.h"
#include "master/row_text.h"

namespace world {

NoticePages::NoticePages(const std::filesystem::path& folder) : firstRound(master::FirstRound()) {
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

loopback::HttpAnswer NoticePages::Answer(const std::string& path, int64_t unixNow) const {
  constexpr int64_t kWeek = 7 * 24 * 3600, kWeeks = 4;
  const int64_t week = std::max<int64_t>(unixNow - firstRound, 0) / kWeek % kWeeks;  // the clock may be wrong
  auto found = pages.find(path);
  if (found == pages.end()) found = pages.find(path + "/week" + std::to_string(week + 1));
  return found == pages.end() ? loopback::Fails(404) : found->second;
}

}  // namespace world
