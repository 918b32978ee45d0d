/*
 * Feeds HTML to ParseTextPage and compares the flat list of blocks it returns, each with a kind, a
 * text and, for links and pictures, an address. Further tests cover very long pages and the
 * resolving of a link against its page's address.
 */
#include "ui/web/text_page.h"

#include <gmock/gmock.h>

namespace ui {
namespace {

TEST(TextPage, KeepsHeadingsTextAndLinks) {
  using enum PageBlock::Kind;
  // Tag names match in either case, runs of white space become one space, and bold tags stay in
  // the text. The title and the unfinished link at the end yield no block.
  EXPECT_THAT(ParseTextPage("<head><title>No</title></head><H1>News</H1><p>Salt  &amp;\n<b>iron</b></p>"
                            "<a class=x href='/a?b=1&amp;c=2'>More</a><a href="),
              testing::ElementsAre(PageBlock{Heading, "News", ""}, PageBlock{Paragraph, "Salt & <b>iron</b>", ""},
                                   PageBlock{Link, "More", "/a?b=1&c=2"}));
}

TEST(TextPage, ReadsWhatRealPagesHold) {
  using enum PageBlock::Kind;
  // Cells of a table row are joined into one paragraph, a link that spans two divs becomes two
  // links, and a link without an address is plain text. Paragraphs of nothing but spaces
  // disappear.
  const std::pair<const char*, std::vector<PageBlock>> cases[] = {
      {"", {}},
      {"<p>Caf&eacute; &copy; 2024&nbsp;&#x1F600;</p><p>&nbsp;</p>", {{Paragraph, "Café © 2024 😀"}}},
      {"<p>New<!-- old > price --> price</p>", {{Paragraph, "New price"}}},
      {"<script>if (a < b) document.write('<p>no</p>')</script>yes", {{Paragraph, "yes"}}},
      {"<a href=\"/x\"><div>Summer</div><div>festival</div></a>after",
       {{Link, "Summer", "/x"}, {Link, "festival", "/x"}, {Paragraph, "after"}}},
      {"<table><tr><td>Sword<td>3%<tr><td>Axe<td>5%</table>", {{Paragraph, "Sword 3%"}, {Paragraph, "Axe 5%"}}},
      {"<ul><li>Oats<li><a href='/b'>Barley</a></ul>", {{Paragraph, "• Oats"}, {Link, "Barley", "/b"}}},
      {"Road<img src='gate.svg' alt='The gate'><img> <b> </b>",
       {{Paragraph, "Road"}, {Picture, "The gate", "gate.svg"}}},
      {"<a name='top' href>Top</a> <i>1 < 2</i>", {{Paragraph, "Top"}, {Paragraph, "1 < 2"}}},
  };
  for (const auto& [html, blocks] : cases) EXPECT_EQ(ParseTextPage(html), blocks) << html;
}

TEST(TextPage, LongPageIsCut) {
  std::string html;
  // Unclosed paragraphs would give 100,000 blocks. The parser stops before 2,000 and ends with an
  // ellipsis, so the reader can see that something is missing.
  for (int i = 0; i < 100'000; ++i) html += "<p>a";
  const auto blocks = ParseTextPage(html);
  EXPECT_LT(blocks.size(), 2000u);
  EXPECT_EQ(blocks.back().text, "…");
}

TEST(TextPage, ResolvesLinks) {
  // The page's query contains a slash, so the folder must be found in the path alone: "next"
  // replaces "list", not the part after "x=/". A link that starts with a query keeps "list", and
  // one with its own scheme is returned as it is.
  const std::pair<const char*, const char*> cases[] = {{"/top", "http://host:1/top"},
                                                       {"next", "http://host:1/news/next"},
                                                       {"?page=2", "http://host:1/news/list?page=2"},
                                                       {"mailto:a@b", "mailto:a@b"}};
  for (const auto& [link, address] : cases) EXPECT_EQ(ResolveLink("http://host:1/news/list?x=/y", link), address);
}

}  // namespace
}  // namespace ui
