// Serves the pages of data/world/notices: news/detail.html at /notices/news/detail, with any query. Pictures keep their
// extension in the address. A folder with the pages week1.html to week4.html shows that of the current week, in step
// with the events' rounds of four weeks.

#pragma once

#include <filesystem>
#include <map>

#include "loopback/http_host.h"

namespace world {

class NoticePages {
 public:
  static constexpr std::string_view kRoot = "/notices/";

  explicit NoticePages(const std::filesystem::path& folder);
  loopback::HttpAnswer Answer(const std::string& path, int64_t unixNow) const;

 private:
  // By path. They are read at the start, so that a request can't reach other files.
  std::map<std::string, loopback::HttpAnswer> pages;
  const int64_t firstRound;
};

}  // namespace world
