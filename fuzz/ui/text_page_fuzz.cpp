// Reads pages of notices.

#include "support/fuzzer.h"
#include "ui/web/text_page.h"

std::vector<std::string> fuzz::Seeds() {
  // List items and table cells lack their end tags, as HTML allows, so mutations start from
  // elements whose end must be inferred.
  return {
      "<html><head><title>News</title><style>p {}</style></head><body><h1>Welcome</h1><p>Some <b>bold</b> text</p>"
      "<ul><li>one<li>two</ul><table><tr><td>a<td>b</table><img src='/picture.png' alt='a'><a "
      "href='vellomarin://close-webview'>Done</a></body></html>"};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  ui::ParseTextPage(input);
}
