#include "engine/ui/rich_text.h"

#include <charconv>

#include "engine/text/characters.h"
#include "engine/values/color_text.h"

namespace engine {
namespace {

struct TextTag {
  std::string_view name, value;
  bool closes = false;
  size_t length = 0;
};

constexpr std::string_view kTagNames[] = {"b", "i", "size", "color", "material"};
constexpr std::pair<std::string_view, std::string_view> kColorNames[] = {
    {"black", "000"},     {"blue", "00f"},    {"cyan", "0ff"},  {"gray", "808080"},
    {"green", "008000"},  {"grey", "808080"}, {"lime", "0f0"},  {"magenta", "f0f"},
    {"orange", "ffa500"}, {"red", "f00"},     {"white", "fff"}, {"yellow", "ff0"},
};
constexpr int kLargestTagSize = 500;

std::optional<TextTag> TagAtStart(std::string_view text) {
  const size_t end = text.starts_with('<') ? text.find_first_of("<>", 1) : text.npos;
  if (end == text.npos || text[end] == '<') return std::nullopt;
  TextTag tag{.name = text.substr(1, end - 1), .length = end + 1};
  tag.closes = tag.name.starts_with('/');
  if (tag.closes) tag.name.remove_prefix(1);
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

// A value that can't be read changes nothing.
Letter LookUnder(const std::vector<TextTag>& open, const TextStyle& style) {
  Letter look{.size = style.size, .style = style.style};
  for (const TextTag& tag : open) {
    if (tag.name == "b") look.style = FontStyle(int(look.style) | int(FontStyle::Bold));
    if (tag.name == "i") look.style = FontStyle(int(look.style) | int(FontStyle::Italic));
    if (tag.name == "color" && TagColor(tag.value)) look.color = TagColor(tag.value);
    if (tag.name == "size") {
      std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), look.size);
      look.size = std::clamp(look.size, 1, kLargestTagSize);
    }
  }
  return look;
}

}  // namespace

std::vector<Letter> ParseRichText(std::string_view text, const TextStyle& style) {
  std::vector<Letter> letters;
  letters.reserve(text.size());
  std::vector<TextTag> open;
  Letter look = LookUnder(open, style);
  for (size_t at = 0; at < text.size();) {
    const auto tag = style.richText ? TagAtStart(text.substr(at)) : std::nullopt;
    if (!tag) {
      look.character = NextCharacter(text, at);
      letters.push_back(look);
      continue;
    }
    at += tag->length;
    if (!tag->closes) {
      open.push_back(*tag);
    } else if (const auto last = std::ranges::find(open.rbegin(), open.rend(), tag->name, &TextTag::name);
               last != open.rend()) {
      open.erase(std::next(last).base());
    }
    look = LookUnder(open, style);
  }
  return letters;
}

}  // namespace engine
