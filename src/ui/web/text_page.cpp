#include "ui/web/text_page.h"

#include <libxml/HTMLparser.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/text/characters.h"

namespace ui {
namespace {

constexpr auto kNotFound = std::string_view::npos;
constexpr size_t kLongestPage = 512 << 10, kMostBlocks = 1000;  // more would take seconds to show
constexpr std::string_view kBlockTags[] = {"p", "div", "br", "li", "tr", "a", "h1", "h2", "h3", "h4"};
constexpr std::string_view kCellTags[] = {"td", "th"};
constexpr std::string_view kBoldTags[] = {"b", "strong"};
constexpr std::string_view kBullet = "•";
constexpr std::string_view kHiddenTags[] = {"head", "script", "style"};

std::string CollapseBlanks(std::string_view text) {
  std::string collapsed;
  bool isBlank = false;
  for (size_t at = 0; at < text.size();) {
    const char32_t character = engine::NextCharacter(text, at);
    if (u_isUWhiteSpace(static_cast<UChar32>(character))) {
      isBlank = !collapsed.empty();
      continue;
    }
    if (std::exchange(isBlank, false)) collapsed += ' ';
    engine::AppendCharacter(collapsed, character);
  }
  return collapsed;
}

const char* ToText(const xmlChar* text) { return reinterpret_cast<const char*>(text); }

// Gets what the parser finds, in the order of the page.
class PageReader {
 public:
  void Open(std::string_view tag, const xmlChar** attributes) {
    if (std::ranges::count(kHiddenTags, tag)) ++hidden;
    if (std::ranges::count(kCellTags, tag)) AddText(" ");
    if (std::ranges::count(kBoldTags, tag)) ++bold;
    if (tag == "a") link = AttributeOf(attributes, "href");
    if (IsHeading(tag)) ++headings;
    if (std::ranges::count(kBlockTags, tag)) StartBlock();
    if (tag == "li") blocks.back().text = std::string(kBullet) + " ";
    if (tag == "img" && hidden == 0) AddPicture(attributes);
  }
  void Close(std::string_view tag) {
    if (std::ranges::count(kHiddenTags, tag)) --hidden;
    if (std::ranges::count(kBoldTags, tag)) --bold;
    if (tag == "a") link.clear();
    if (IsHeading(tag)) --headings;
    if (std::ranges::count(kBlockTags, tag)) StartBlock();
  }
  void AddText(std::string_view text) {
    if (hidden > 0) return;
    const bool isMarked = bold > 0 && !CollapseBlanks(text).empty();
    blocks.back().text += isMarked ? "<b>" + std::string(text) + "</b>" : std::string(text);
  }

  std::vector<PageBlock> TakeBlocks() {
    for (PageBlock& block : blocks) block.text = CollapseBlanks(block.text);
    std::erase_if(blocks, [](const PageBlock& block) {
      return block.kind != PageBlock::Kind::Picture && (block.text.empty() || block.text == kBullet);
    });
    if (blocks.size() > kMostBlocks) {
      blocks.resize(kMostBlocks);
      blocks.push_back({.text = "…"});
    }
    return std::move(blocks);
  }

 private:
  static bool IsHeading(std::string_view tag) {
    return tag.size() == 2 && tag[0] == 'h' && tag[1] >= '1' && tag[1] <= '4';
  }
  // Names and values take turns; a value may be missing.
  static std::string AttributeOf(const xmlChar** attributes, std::string_view name) {
    for (; attributes && attributes[0]; attributes += 2) {
      if (ToText(attributes[0]) == name && attributes[1]) return ToText(attributes[1]);
    }
    return {};
  }
  void AddPicture(const xmlChar** attributes) {
    const std::string address = AttributeOf(attributes, "src");
    if (address.empty()) return;
    blocks.push_back({PageBlock::Kind::Picture, AttributeOf(attributes, "alt"), address});
    StartBlock();
  }
  void StartBlock() {
    using enum PageBlock::Kind;
    blocks.push_back({!link.empty() ? Link : headings > 0 ? Heading : Paragraph, "", link});
  }

  std::vector<PageBlock> blocks{1};
  std::string link;  // that is open
  int hidden = 0, headings = 0, bold = 0;
};

PageReader& ReaderOf(void* user) { return *static_cast<PageReader*>(user); }

void TakeText(void* user, const xmlChar* text, int size) {
  ReaderOf(user).AddText({ToText(text), static_cast<size_t>(size)});
}

}  // namespace

std::vector<PageBlock> ParseTextPage(std::string_view html) {
  PageReader reader;
  const std::unique_ptr<htmlParserCtxt, decltype(&htmlFreeParserCtxt)> parser(htmlNewParserCtxt(), htmlFreeParserCtxt);
  *parser->sax = {.startElement = [](void* user, const xmlChar* tag,
                                     const xmlChar** attributes) { ReaderOf(user).Open(ToText(tag), attributes); },
                  .endElement = [](void* user, const xmlChar* tag) { ReaderOf(user).Close(ToText(tag)); },
                  .characters = TakeText,
                  .ignorableWhitespace = TakeText};
  parser->userData = &reader;
  htmlCtxtReadMemory(parser.get(), html.data(), static_cast<int>(std::min(html.size(), kLongestPage)), nullptr, "UTF-8",
                     HTML_PARSE_NONET);
  return reader.TakeBlocks();
}

std::string OriginOf(std::string_view address) {
  const size_t scheme = address.find("://");
  if (scheme == kNotFound || address.find_first_of("/?#") < scheme) return {};
  return std::string(address.substr(0, address.find_first_of("/?#", scheme + 3)));
}

std::string ResolveLink(std::string_view base, std::string_view link) {
  if (link.find(':') < link.find_first_of("/?#")) return std::string(link);
  const std::string origin = OriginOf(base);
  if (link.starts_with('/')) return origin + std::string(link);
  const std::string_view path = base.substr(0, base.find_first_of("?#")).substr(origin.size());
  if (link.starts_with('?')) return origin + std::string(path) + std::string(link);
  return origin + std::string(path.substr(0, path.rfind('/'))) + "/" + std::string(link);
}

}  // namespace ui
