#include "engine/ui/theme.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <typeindex>

#include "engine/errors.h"
#include "engine/graphics/image_file.h"
#include "engine/io/resources.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/plate.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

namespace engine {
namespace {

const Layout& ThemeFile() {
  static const Layout theme = [] {
    const auto file = LoadResource("Theme");
    if (!file) throw FormatError("The resource Theme.json is missing.");
    return Layout::Parse(file->content);
  }();
  return theme;
}

Layout ThemeEntry(std::string_view section, std::string_view name) {
  const Layout entries = ThemeFile()[section];
  if (const Layout entry = entries[name]) return entry;
  std::string known;
  for (const auto& each : entries.Names()) known += ' ' + each;
  throw FormatError("'" + std::string(name) + "' is none of the theme's " + std::string(section) + ":" + known + ".");
}

// Reads "#rrggbb" or "#rrggbbaa".
Color ParseThemeColor(const std::string& text) {
  const std::string digits = text.size() == 7 ? text + "ff" : text;
  uint32_t bits = 0;
  const char* const end = digits.data() + digits.size();
  if (digits.size() != 9 || digits[0] != '#' || std::from_chars(digits.data() + 1, end, bits, 16).ptr != end)
    throw FormatError("The theme's colour " + text + " must read like #db854d or #db854d80.");
  const auto channel = [bits](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

}  // namespace

Color ThemeColor(std::string_view name) { return ParseThemeColor(ThemeEntry("colors", name).Text()); }

float ThemeSize(std::string_view name) { return static_cast<float>(ThemeEntry("sizes", name).Number()); }

SpritePtr Glyph(std::string_view name) { return Sprite::Of(LoadTexture("Glyphs/" + std::string(name))); }

std::string SvgColor(const Color& color) {
  const Color32 bytes = color.ToBytes();
  return Format("rgb({0},{1},{2})", int(bytes.r), int(bytes.g), int(bytes.b));
}

std::string GlyphShapes(std::string_view name, const Color& color) {
  const auto file = LoadResource("Glyphs/" + std::string(name));
  if (!file) throw FormatError("There is no glyph '" + std::string(name) + "' in data/resources/Glyphs.");
  const size_t begin = file->content.find('>') + 1;
  std::string shapes(file->content.substr(begin, file->content.rfind("</svg>") - begin));
  constexpr std::string_view kWhiteInGlyphs = "#fff";
  for (size_t at = 0; (at = shapes.find(kWhiteInGlyphs, at)) != std::string::npos;)
    shapes.replace(at, kWhiteInGlyphs.size(), SvgColor(color));
  return shapes;
}

TexturePtr TintedGlyph(std::string_view name, const Color& color) {
  return DecodeTexture(std::string(name), "<svg viewBox='0 0 64 64'>" + GlyphShapes(name, color) + "</svg>");
}

const Layout& ThemeStyle(std::string_view name) {
  static std::map<std::string, Layout, std::less<>> ready;
  const auto known = ready.find(name);
  if (known != ready.end()) return known->second;
  return ready.emplace(name, Styled(ThemeEntry("styles", name))).first->second;
}

Layout Styled(const Layout& layout) {
  const Layout names = layout["@style"];
  if (!names) return layout;
  Layout styles = names.IsList() ? Layout() : ThemeStyle(names.Text());
  for (size_t i = 0; i < names.Size(); ++i) styles = ThemeStyle(names[i].Text()).Over(styles);
  return layout.Without("@style").Over(styles);
}

const Layout& DefaultStyle(Component& component) {
  static const struct {
    const Kind& kind;
    const char* style;
  } defaults[] = {
      {kKind<Text>, "body"},          {kKind<Image>, "picture"},       {kKind<RawImage>, "picture"},
      {kKind<Graphic>, "decoration"}, {kKind<Button>, "button"},       {kKind<Toggle>, "checkbox"},
      {kKind<Slider>, "slider"},      {kKind<Scrollbar>, "scrollbar"}, {kKind<InputField>, "input"},
  };
  static std::map<std::type_index, Layout> known;  // a cache, as searching the class hierarchy for each widget is slow
  const auto [found, isNew] = known.try_emplace(typeid(component));
  if (!isNew) return found->second;
  const auto* const fitting =
      std::ranges::find_if(defaults, [&](const auto& each) { return each.kind.fits(&component); });
  if (fitting != std::end(defaults)) found->second = ThemeStyle(fitting->style);
  return found->second;
}

}  // namespace engine
