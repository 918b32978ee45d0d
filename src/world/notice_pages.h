// The notice server's pages: data/world/notices/news/detail.html is /notices/news/detail, whatever the query. Pictures
// keep their extension.

#pragma once

#include <filesystem>
#include <map>

#include "loopback/http_host.h"

namespace world {

class NoticePages {
 public:
  static constexpr std::string_view kRoot = "/notices/";

  explicit NoticePages(const std::filesystem::path& folder);
  loopback::HttpAnswer Answer(const std::string& path) const;

 private:
  std::map<std::string, loopback::HttpAnswer> pages;  // read at the start, so no request names a file
};

}  // namespace world
