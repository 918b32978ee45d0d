#include "engine/drawing/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include <array>
#include <unordered_map>

#include "engine/errors.h"
#include "engine/text/characters.h"

namespace engine {
namespace {

constexpr std::string_view kFontFolder = "/usr/share/fonts/";
struct Family {
  std::string_view name, regular, bold;
};
// By the name in a text's style. Characters that a family lacks come from the last two.
constexpr Family kFamilies[] = {
    {"", "truetype/lato/Lato-Regular.ttf", "truetype/lato/Lato-Bold.ttf"},
    {"title", "opentype/ebgaramond/EBGaramond12-Regular.otf", "opentype/ebgaramond/EBGaramond12-Bold.otf"},
    {"symbols", "truetype/dejavu/DejaVuSans.ttf", "truetype/dejavu/DejaVuSans-Bold.ttf"},
    {"cjk", "truetype/droid/DroidSansFallbackFull.ttf", "truetype/droid/DroidSansFallbackFull.ttf"},
};
constexpr size_t kSymbolFamily = 2, kCjkFamily = 3;

struct FoundGlyph {
  FT_Face face;
  FT_UInt index;
  float advance;  // in shares of the size
};

// Files are opened when they are first needed. Workers that paint pictures have their own: faces aren't thread-safe.
class FontLibrary {
 public:
  static FontLibrary& Instance() {
    static thread_local FontLibrary fonts;
    return fonts;
  }
  FontLibrary() {
    if (FT_Init_FreeType(&library) != 0) throw Error("Texts can't be drawn: FreeType doesn't start.");
  }
  ~FontLibrary() { FT_Done_FreeType(library); }

  FT_Face Face(size_t family, bool bold) {
    FT_Face& face = faces[family][bold];
    if (face) return face;
    const auto file = std::string(kFontFolder).append(bold ? kFamilies[family].bold : kFamilies[family].regular);
    if (FT_New_Face(library, file.c_str(), 0, &face) != 0)
      throw Error("The font " + file + " is missing. Install the packages in packages.txt.");
    return face;
  }

  const FoundGlyph& Find(size_t family, FontStyle style, char32_t character) {
    const bool bold = int(style) & int(FontStyle::Bold);
    const uint64_t key = uint64_t(character) << 8 | family << 1 | bold;
    if (const auto known = glyphs.find(key); known != glyphs.end()) return known->second;
    FoundGlyph glyph{Face(family, bold), 0, 0};
    for (const size_t candidate : {family, kSymbolFamily, kCjkFamily}) {
      if (const FT_UInt index = FT_Get_Char_Index(Face(candidate, bold), character)) {
        glyph = {Face(candidate, bold), index, 0};
        break;
      }
    }
    FT_Fixed advance = 0;
    FT_Get_Advance(glyph.face, glyph.index, FT_LOAD_NO_SCALE, &advance);
    glyph.advance = float(advance) / glyph.face->units_per_EM;
    return glyphs[key] = glyph;
  }

 private:
  FT_Library library = nullptr;
  std::array<std::array<FT_Face, 2>, std::size(kFamilies)> faces{};
  std::unordered_map<uint64_t, FoundGlyph> glyphs;
};

FT_Face RegularFace(std::string_view font) { return FontLibrary::Instance().Face(FontFamilyIndex(font), false); }

// Writes the contours of glyphs as path data.
struct OutlinePen {
  int Draw(char command, std::initializer_list<const FT_Vector*> points) {
    path += command;
    for (const FT_Vector* const point : points) {
      path +=
          std::to_string(int(x + float(point->x) * scale)) + " " + std::to_string(int(float(-point->y) * scale)) + " ";
    }
    return 0;
  }
  static OutlinePen& Of(void* user) { return *static_cast<OutlinePen*>(user); }

  std::string path;
  float x = 0, scale = 1;
};

constexpr FT_Outline_Funcs kOutlineSteps = {
    [](const FT_Vector* to, void* pen) { return OutlinePen::Of(pen).Draw('M', {to}); },
    [](const FT_Vector* to, void* pen) { return OutlinePen::Of(pen).Draw('L', {to}); },
    [](const FT_Vector* via, const FT_Vector* to, void* pen) { return OutlinePen::Of(pen).Draw('Q', {via, to}); },
    [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* pen) {
      return OutlinePen::Of(pen).Draw('C', {a, b, to});
    },
    0,
    0,
};

}  // namespace

uint8_t FontFamilyIndex(std::string_view font) {
  const auto* const found = std::ranges::find(kFamilies, font, &Family::name);
  return found == std::end(kFamilies) ? 0 : uint8_t(found - kFamilies);
}

// Unhinted, so that a layout is the same on every display.
float ScreenFont::Advance(std::string_view font, const Letter& letter, char32_t next) const {
  FontLibrary& fonts = FontLibrary::Instance();
  const size_t family = FontFamilyIndex(font);
  if (letter.character < U' ') return 0;
  const FoundGlyph& glyph = fonts.Find(family, letter.style, letter.character);
  if (next <= U' ') return glyph.advance;
  const FoundGlyph& following = fonts.Find(family, letter.style, next);
  FT_Vector kerning{};
  if (following.face == glyph.face)
    FT_Get_Kerning(glyph.face, glyph.index, following.index, FT_KERNING_UNSCALED, &kerning);
  return glyph.advance + float(kerning.x) / glyph.face->units_per_EM;
}

float ScreenFont::LineHeight(std::string_view font) const {
  const FT_Face face = RegularFace(font);
  return float(face->height) / face->units_per_EM;
}

float ScreenFont::Descent(std::string_view font) const {
  const FT_Face face = RegularFace(font);
  return float(face->height - face->ascender - face->descender) / 2 / face->units_per_EM;
}

GlyphPicture RenderGlyph(GlyphKey key) {
  constexpr int kStep = 64 / kGlyphSteps;  // FreeType counts in 64ths of a pixel
  const FoundGlyph& glyph = FontLibrary::Instance().Find(key.family, FontStyle(key.style), key.character);
  const FT_Fixed slant = key.style & int(FontStyle::Italic) ? 0x3600 : 0;
  FT_Matrix shear{0x10000, slant, 0, 0x10000};
  FT_Vector shift{key.shift * kStep, 0};
  FT_Set_Transform(glyph.face, &shear, &shift);
  if (FT_Set_Char_Size(glyph.face, 0, key.size * kStep, 0, 0) != 0 ||
      FT_Load_Glyph(glyph.face, glyph.index, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0)
    return {Bitmap("", 0, 0), {0, 0}};

  const FT_GlyphSlot slot = glyph.face->glyph;
  Bitmap bitmap("", int(slot->bitmap.width), int(slot->bitmap.rows));
  for (int y = 0; y < bitmap.height; ++y) {
    const uint8_t* const row = slot->bitmap.buffer + (bitmap.height - 1 - y) * slot->bitmap.pitch;
    for (int x = 0; x < bitmap.width; ++x) bitmap.At(x, y) = {255, 255, 255, row[x]};
  }
  const glm::vec2 offset(slot->bitmap_left, slot->bitmap_top - bitmap.height);
  return {std::move(bitmap), offset};
}

std::string TextOutline(std::string_view font, std::string_view line) {
  constexpr float kSize = 1000;
  OutlinePen pen;
  for (size_t at = 0; at < line.size();) {
    const char32_t character = NextCharacter(line, at);
    const FoundGlyph& glyph = FontLibrary::Instance().Find(FontFamilyIndex(font), FontStyle::Normal, character);
    pen.scale = kSize / glyph.face->units_per_EM;
    if (FT_Load_Glyph(glyph.face, glyph.index, FT_LOAD_NO_SCALE | FT_LOAD_IGNORE_TRANSFORM) == 0) {
      FT_Outline_Decompose(&glyph.face->glyph->outline, &kOutlineSteps, &pen);
    }
    pen.x += glyph.advance * kSize;
  }
  return pen.path;
}

}  // namespace engine
