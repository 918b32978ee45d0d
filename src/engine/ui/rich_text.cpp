/*
 * Turns tagged text into letters that each carry their size, style and color. At each position the
 * parser either finds a tag, which updates the open tags, or takes one character with the current
 * look. The look is computed again only after a tag. A tag that is never closed lasts to the end
 * of the text, and a closing tag without an open one changes nothing.
 */
#include "engine/ui/rich_text.h"

#include <charconv>

#include "engine/text/characters.h"
#include "engine/values/color_text.h"

namespace engine {
namespace {

// The views point into the parsed text, so a tag must not outlive it. The length includes both
// brackets, so that the caller can skip the whole tag.
struct TextTag {
  std::string_view name, value;
  bool closes = false;
  size_t length = 0;
};

// The name "material" is listed only so that its tags are removed from the visible text. OpenTags
// ignores it.
constexpr std::string_view kTagNames[] = {"b", "i", "size", "color", "material"};
constexpr std::pair<std::string_view, std::string_view> kColorNames[] = {
    {"black", "000"},     {"blue", "00f"},    {"cyan", "0ff"},  {"gray", "808080"},
    {"green", "008000"},  {"grey", "808080"}, {"lime", "0f0"},  {"magenta", "f0f"},
    {"orange", "ffa500"}, {"red", "f00"},     {"white", "fff"}, {"yellow", "ff0"},
};
constexpr int kLargestTagSize = 500;

std::optional<TextTag> TagAtStart(std::string_view text) {
  const size_t end = text.starts_with('<') ? text.find_first_of("<>", 1) : text.npos;
  // A second "<" before any ">" means that the first one is plain text, as in "<3 <b>".
  if (end == text.npos || text[end] == '<') return std::nullopt;
  TextTag tag{.name = text.substr(1, end - 1), .length = end + 1};
  tag.closes = tag.name.starts_with('/');
  if (tag.closes) tag.name.remove_prefix(1);
  // For "<color=red>" the name becomes "color", the value "red" and the length 11.
  if (const size_t equals = tag.name.find('='); equals != text.npos) {
    tag.value = tag.name.substr(equals + 1);
    tag.name = tag.name.substr(0, equals);
  }
  if (tag.value.size() >= 2 && tag.value.starts_with('"')) tag.value = tag.value.substr(1, tag.value.size() - 2);
  return std::ranges::count(kTagNames, tag.name) > 0 ? std::optional(tag) : std::nullopt;
}

std::optional<Color> TagColor(std::string_view value) {
  for (const auto& [name, digits] : kColorNames) {
    if (name == value) return ParseColor(digits);
  }
  return ParseColor(value.starts_with('#') ? value.substr(1) : value);
}

// The open tags of each kind with their values. A tag changes one property, so it can be closed without looking at the
// others: other players' texts may contain any number of tags in any order.
class OpenTags {
 public:
  // Keeps a reference, so the style must outlive this object.
  explicit OpenTags(const TextStyle& style) : style(style) {}

  void Take(const TextTag& tag) {
    if (!tag.closes) return Open(tag);
    // Counting lets nested tags of one kind close one by one: after "<b><b></b>" the text is still
    // bold.
    if (tag.name == "b" && bold > 0) --bold;
    if (tag.name == "i" && italic > 0) --italic;
    if (tag.name == "color" && !colors.empty()) colors.pop_back();
    if (tag.name == "size" && !sizes.empty()) sizes.pop_back();
  }

  Letter Look() const {
    // Tags only add to the base style, so they can't make a bold style regular.
    int font = int(style.style);
    if (bold > 0) font |= int(FontStyle::Bold);
    if (italic > 0) font |= int(FontStyle::Italic);
    return {.size = CurrentSize(), .style = FontStyle(font), .color = CurrentColor()};
  }

 private:
  // An invalid value has no effect.
  void Open(const TextTag& tag) {
    if (tag.name == "b") ++bold;
    if (tag.name == "i") ++italic;
    if (tag.name == "color") {
      const auto color = TagColor(tag.value);
      // An invalid color still adds an entry, so that its closing tag removes that one and not the
      // color around it.
      colors.push_back(color ? color : CurrentColor());
    }
    if (tag.name == "size") {
      int size = CurrentSize();
      // On failure the number is left unchanged, so the current size is repeated. A value of 900
      // becomes 500, and 0 becomes 1.
      std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), size);
      sizes.push_back(std::clamp(size, 1, kLargestTagSize));
    }
  }
  std::optional<Color> CurrentColor() const { return colors.empty() ? std::nullopt : colors.back(); }
  int CurrentSize() const { return sizes.empty() ? style.size : sizes.back(); }

  const TextStyle& style;
  int bold = 0, italic = 0;
  std::vector<std::optional<Color>> colors;
  std::vector<int> sizes;
};

}  // namespace

std::vector<Letter> ParseRichText(std::string_view text, const TextStyle& style) {
  std::vector<Letter> letters;
  letters.reserve(text.size());
  OpenTags open(style);
  Letter look = open.Look();
  for (size_t at = 0; at < text.size();) {
    const auto tag = style.richText ? TagAtStart(text.substr(at)) : std::nullopt;
    if (!tag) {
      // This call must advance the position, since nothing else does so for a visible character.
      look.character = NextCharacter(text, at);
      letters.push_back(look);
      continue;
    }
    at += tag->length;
    open.Take(*tag);
    look = open.Look();
  }
  return letters;
}

}  // namespace engine
