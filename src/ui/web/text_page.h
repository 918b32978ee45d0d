// The text, links and pictures of an HTML page, for platforms without a browser view.

#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace ui {

struct PageBlock {
  enum class Kind { Paragraph, Heading, Link, Picture };
  Kind kind = Kind::Paragraph;
  std::string text;     // with <b> where it is bold
  std::string address;  // of a link or picture, as written
  bool operator==(const PageBlock&) const = default;
};

std::vector<PageBlock> ParseTextPage(std::string_view html);

// "https://host:port", or empty for what is no absolute address.
std::string OriginOf(std::string_view address);
// Where a link on the page at `base` leads.
std::string ResolveLink(std::string_view base, std::string_view link);

}  // namespace ui
