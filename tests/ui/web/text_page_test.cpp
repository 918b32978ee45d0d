#include "ui/web/text_page.h"

#include <gmock/gmock.h>

namespace ui {
namespace {

TEST(TextPage, KeepsHeadingsTextAndLinks) {
  using enum PageBlock::Kind;
  EXPECT_THAT(ParseTextPage("<head><title>No</title></head><H1>News</H1><p>Salt  &amp;\n<b>iron</b></p>"
                            "<a class=x href='/a?b=1&amp;c=2'>More</a><a href="),
              testing::ElementsAre(PageBlock{Heading, "News", ""}, PageBlock{Paragraph, "Salt & iron", ""},
                                   PageBlock{Link, "More", "/a?b=1&c=2"}));
}

TEST(TextPage, ResolvesLinks) {
  const std::pair<const char*, const char*> cases[] = {{"/top", "http://host:1/top"},
                                                       {"next", "http://host:1/news/next"},
                                                       {"?page=2", "http://host:1/news/list?page=2"},
                                                       {"mailto:a@b", "mailto:a@b"}};
  for (const auto& [link, address] : cases) EXPECT_EQ(ResolveLink("http://host:1/news/list?x=/y", link), address);
}

}  // namespace
}  // namespace ui
