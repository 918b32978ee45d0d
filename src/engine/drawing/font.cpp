#include "engine/drawing/font.h"

#include <algorithm>

#include "engine/errors.h"

namespace engine {
namespace {

// From the package fonts-dejavu-core.
constexpr const char* kRegular = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
constexpr const char* kBold = "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf";

bool IsBold(FontStyle style) { return style == FontStyle::Bold || style == FontStyle::BoldAndItalic; }

}  // namespace

ScreenFont::ScreenFont() {
  if (TTF_Init() != 0) throw Error(std::string("Texts can't be drawn: ") + TTF_GetError());
  SetFontMetrics(this);
}

ScreenFont::~ScreenFont() {
  SetFontMetrics(nullptr);
  faces.clear();
  TTF_Quit();
}

TTF_Font& ScreenFont::Face(const TextStyle& style) const {
  const int size = std::clamp(style.size, 1, 500);
  auto& face = faces[{size, style.style}];
  if (!face) {
    const char* const file = IsBold(style.style) ? kBold : kRegular;
    face.reset(TTF_OpenFont(file, size));
    if (!face) throw Error(std::string("The font is missing, install fonts-dejavu-core: ") + TTF_GetError());
    if (style.style == FontStyle::Italic || style.style == FontStyle::BoldAndItalic) {
      TTF_SetFontStyle(face.get(), TTF_STYLE_ITALIC);
    }
  }
  return *face;
}

float ScreenFont::Advance(char32_t character, const TextStyle& style) const {
  int advance = 0;
  TTF_GlyphMetrics32(&Face(style), character, nullptr, nullptr, nullptr, nullptr, &advance);
  return static_cast<float>(advance);
}

float ScreenFont::LineHeight(const TextStyle& style) const {
  return static_cast<float>(TTF_FontLineSkip(&Face(style)));
}

SdlPtr<SDL_Surface> ScreenFont::Draw(const std::string& line, const TextStyle& style) const {
  if (line.empty()) return nullptr;
  return SdlPtr<SDL_Surface>(TTF_RenderUTF8_Blended(&Face(style), line.c_str(), SDL_Color{255, 255, 255, 255}));
}

}  // namespace engine
