#include "engine/drawing/font.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/text/characters.h"

namespace engine {
namespace {

constexpr std::string_view kFolder = "/usr/share/fonts/";
// By the name in the text's style; from the packages fonts-lato, fonts-ebgaramond and fonts-dejavu-core.
struct Family {
  std::string_view name, regular, bold;
};
constexpr Family kFamilies[] = {
    {"", "truetype/lato/Lato-Regular.ttf", "truetype/lato/Lato-Bold.ttf"},
    {"title", "opentype/ebgaramond/EBGaramond12-Regular.otf", "opentype/ebgaramond/EBGaramond12-Bold.otf"},
};
// For letters that the others lack.
constexpr Family kLastResort{"", "truetype/dejavu/DejaVuSans.ttf", "truetype/dejavu/DejaVuSans-Bold.ttf"};

const Family& FamilyOf(const TextStyle& style) {
  const auto* const found = std::ranges::find(kFamilies, style.font, &Family::name);
  return found == std::end(kFamilies) ? kFamilies[0] : *found;
}

bool IsBold(FontStyle style) { return style == FontStyle::Bold || style == FontStyle::BoldAndItalic; }
bool IsItalic(FontStyle style) { return style == FontStyle::Italic || style == FontStyle::BoldAndItalic; }

}  // namespace

ScreenFont::ScreenFont() {
  if (TTF_Init() != 0) throw Error(std::string("Texts can't be drawn: ") + TTF_GetError());
  SetFontMetrics(this);
}

ScreenFont::~ScreenFont() {
  SetFontMetrics(&before);
  faces.clear();
  TTF_Quit();
}

TTF_Font& ScreenFont::Open(std::string_view file, const TextStyle& style) const {
  const int size = std::clamp(style.size, 1, 500);
  auto& face = faces[{file, size, IsItalic(style.style)}];
  if (!face) {
    face.reset(TTF_OpenFont((std::string(kFolder) + std::string(file)).c_str(), size));
    if (!face) throw Error(std::string("A font is missing, see packages.txt: ") + TTF_GetError());
    if (IsItalic(style.style)) TTF_SetFontStyle(face.get(), TTF_STYLE_ITALIC);
  }
  return *face;
}

TTF_Font& ScreenFont::Face(const TextStyle& style, std::string_view text) const {
  const auto in = [&](const Family& family) -> TTF_Font& {
    return Open(IsBold(style.style) ? family.bold : family.regular, style);
  };
  TTF_Font& wanted = in(FamilyOf(style));
  for (size_t at = 0; at < text.size();) {
    if (!TTF_GlyphIsProvided32(&wanted, NextCharacter(text, at))) return in(kLastResort);
  }
  return wanted;
}

float ScreenFont::Advance(char32_t character, const TextStyle& style) const {
  int advance = 0;
  std::string text;
  AppendCharacter(text, character);
  TTF_GlyphMetrics32(&Face(style, text), character, nullptr, nullptr, nullptr, nullptr, &advance);
  return static_cast<float>(advance);
}

float ScreenFont::LineHeight(const TextStyle& style) const {
  return static_cast<float>(TTF_FontLineSkip(&Face(style)));
}

SdlPtr<SDL_Surface> ScreenFont::Draw(const std::string& line, const TextStyle& style) const {
  if (line.empty()) return nullptr;
  SdlPtr<SDL_Surface> letters(TTF_RenderUTF8_Blended(&Face(style, line), line.c_str(), SDL_Color{255, 255, 255, 255}));
  if (!letters) return nullptr;
  // As high as a line, so that nobody stretches it, and with clear sides: drawing may lose the outermost pixels.
  constexpr int kMargin = 1;
  const int height = static_cast<int>(LineHeight(style));
  SdlPtr<SDL_Surface> whole(
      SDL_CreateRGBSurfaceWithFormat(0, letters->w + 2 * kMargin, height, 32, letters->format->format));
  SDL_Rect place{kMargin, (height - letters->h) / 2, letters->w, letters->h};
  SDL_SetSurfaceBlendMode(letters.get(), SDL_BLENDMODE_NONE);
  SDL_BlitSurface(letters.get(), nullptr, whole.get(), &place);
  return whole;
}

}  // namespace engine
