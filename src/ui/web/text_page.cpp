#include "ui/web/text_page.h"

#include <algorithm>
#include <cctype>

namespace ui {
namespace {

constexpr auto kNotFound = std::string_view::npos;
constexpr std::pair<std::string_view, std::string_view> kEntities[] = {
    {"&amp;", "&"}, {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&#39;", "'"}, {"&nbsp;", " "}};
constexpr std::string_view kBlockTags[] = {"p", "div", "br", "li", "tr", "a", "h1", "h2", "h3", "h4"};
constexpr std::string_view kHiddenTags[] = {"head", "script", "style"};

// Decodes entities and collapses white space.
std::string PlainText(std::string_view html) {
  std::string text;
  while (!html.empty()) {
    const auto entity =
        std::ranges::find_if(kEntities, [&](const auto& known) { return html.starts_with(known.first); });
    const bool isEntity = entity != std::end(kEntities);
    if (isEntity)
      text += entity->second;
    else if (!std::isspace(static_cast<unsigned char>(html[0])))
      text += html[0];
    else if (!text.empty() && text.back() != ' ')
      text += ' ';
    html.remove_prefix(isEntity ? entity->first.size() : 1);
  }
  if (text.ends_with(' ')) text.pop_back();
  return text;
}

std::string TagName(std::string_view tag) {
  if (tag.starts_with('/')) tag.remove_prefix(1);
  std::string name(tag.substr(0, tag.find_first_of(" \t\r\n/")));
  for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return name;
}

std::string LinkAddress(std::string_view tag) {
  constexpr std::string_view kAttribute = "href=";
  const size_t at = tag.find(kAttribute);
  if (at == kNotFound || at + kAttribute.size() == tag.size()) return {};
  const char quote = tag[at + kAttribute.size()];
  const std::string_view value = tag.substr(at + kAttribute.size() + 1);
  return quote == '"' || quote == '\'' ? PlainText(value.substr(0, value.find(quote))) : "";
}

PageBlock BlockAfter(std::string_view tag) {
  if (tag.starts_with('/')) return {};
  if (TagName(tag).starts_with('h')) return {.kind = PageBlock::Kind::Heading};
  const std::string address = TagName(tag) == "a" ? LinkAddress(tag) : "";
  return {.kind = address.empty() ? PageBlock::Kind::Paragraph : PageBlock::Kind::Link, .address = address};
}

std::string_view CutThrough(std::string_view& text, char end) {
  const std::string_view before = text.substr(0, text.find(end));
  text.remove_prefix(std::min(text.size(), before.size() + 1));
  return before;
}

}  // namespace

std::vector<PageBlock> ParseTextPage(std::string_view html) {
  std::vector<PageBlock> blocks(1);
  std::string hiddenBy;
  while (!html.empty()) {
    const std::string_view text = CutThrough(html, '<'), tag = CutThrough(html, '>');
    const std::string name = TagName(tag);
    if (!hiddenBy.empty()) {
      if (name == hiddenBy) hiddenBy.clear();
      continue;
    }
    blocks.back().text += text;
    if (std::ranges::count(kHiddenTags, name)) hiddenBy = name;
    if (std::ranges::count(kBlockTags, name)) blocks.push_back(BlockAfter(tag));
  }
  for (PageBlock& block : blocks) block.text = PlainText(block.text);
  std::erase_if(blocks, [](const PageBlock& block) { return block.text.empty(); });
  return blocks;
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
