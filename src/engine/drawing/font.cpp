/*
 * Shapes words with HarfBuzz and renders glyphs with FreeType. Shape splits a word into runs by
 * the font that can draw each cluster, and returns glyphs with places in shares of the font size.
 * Their font numbers lead RenderGlyph and TextOutline back to the opened face. Fonts, shaped words
 * and the shaping buffer belong to the FontLibrary of the calling thread, so a font number has a
 * meaning just within the thread that got it.
 */
#include "engine/drawing/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <harfbuzz/hb-ot.h>
#include <unicode/uchar.h>

#include <array>
#include <glm/common.hpp>
#include <map>
#include <memory>
#include <optional>
#include <unordered_map>

#include "engine/drawing/font_files.h"
#include "engine/errors.h"
#include "engine/graphics/image_file.h"
#include "engine/text/characters.h"

namespace engine {
namespace {

// Maps the family names in text styles to those of fontconfig.
constexpr std::pair<std::string_view, const char*> kFamilies[] = {{"", "Lato"}, {"title", "EB Garamond 12"}};
constexpr const char* kEmojiFamily = "emoji";

constexpr size_t kWordsToKeep = 20'000;

// Selects lining figures: the title font's default 1 looks like a small I.
constexpr hb_feature_t kLiningFigures{HB_TAG('l', 'n', 'u', 'm'), 1, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};

size_t FamilyIndex(std::string_view font) {
  const auto* const found = std::ranges::find(kFamilies, font, [](const auto& family) { return family.first; });
  return found == std::end(kFamilies) ? 0 : size_t(found - kFamilies);
}

// Returns a letter with its combining marks, or a joined emoji; one font must contain all of it.
std::u32string_view FirstCluster(std::u32string_view text) {
  constexpr char32_t kJoiner = 0x200d;
  // Starts at 1, so the text must not be empty. An e followed by U+0301 gives 2 characters.
  size_t end = 1;
  while (end < text.size() && (IsMark(text[end]) || text[end - 1] == kJoiner)) ++end;
  return text.substr(0, end);
}

bool IsEmoji(std::u32string_view cluster) {
  constexpr char32_t kAsEmoji = 0xfe0f;
  return u_hasBinaryProperty(UChar32(cluster[0]), UCHAR_EMOJI_PRESENTATION) || cluster.find(kAsEmoji) != cluster.npos;
}

// A font for HarfBuzz, which selects and places the glyphs, and for FreeType, which draws them.
struct Font {
  FT_Face face = nullptr;
  std::unique_ptr<hb_font_t, decltype(&hb_font_destroy)> shaper{nullptr, hb_font_destroy};
  float unitsPerEm = 1;
};

// Each worker that draws pictures has its own library, as faces aren't thread-safe.
class FontLibrary {
 public:
  static FontLibrary& Instance() {
    static thread_local FontLibrary library;
    return library;
  }
  FontLibrary() {
    if (FT_Init_FreeType(&freeType) != 0) throw Error("Texts can't be drawn: FreeType doesn't start.");
  }
  ~FontLibrary() {
    hb_buffer_destroy(buffer);
    // Closes the faces too. The HarfBuzz fonts have their own access to the file, so they can be
    // released later, with `fonts`.
    FT_Done_FreeType(freeType);
  }
  FontLibrary(const FontLibrary&) = delete;
  FontLibrary& operator=(const FontLibrary&) = delete;

  // The reference holds until another font is opened, as that may move the elements of `fonts`.
  const Font& Get(uint16_t font) const { return fonts[font]; }
  const Font& MainFont(std::string_view font) {
    const size_t family = FamilyIndex(font);
    std::optional<uint16_t>& known = mainFonts[family];
    if (!known) known = Open(FindFontFiles(kFamilies[family].second, false)[0]);
    return fonts[*known];
  }

  // Caches shaped words, as texts repeat and are measured each time they are drawn.
  const std::vector<ShapedGlyph>& Shape(std::string_view font, std::span<const Letter> word) {
    const size_t family = FamilyIndex(font);
    // Style and direction come from the first letter, so a word must not mix them; odd levels run
    // from right to left.
    const bool bold = int(word[0].style) & int(FontStyle::Bold), rightToLeft = word[0].level % 2 == 1;
    // A bold title word that runs from left to right gets 1 << 2 | 1 << 1 | 0 = 6.
    key.assign(1, char32_t(family << 2 | size_t(bold) << 1 | size_t(rightToLeft)));
    for (const Letter& letter : word) key += letter.character;
    if (const auto known = words.find(key); known != words.end()) return known->second;
    // Emptying the cache destroys the lists returned before, so callers must be done with one, or
    // have copied it, before they shape the next word.
    if (words.size() >= kWordsToKeep) words.clear();
    // The right side is evaluated first, so an error while opening a font leaves no empty entry
    // behind.
    return words[key] = ShapeRuns(family, bold, rightToLeft, std::u32string_view(key).substr(1));
  }

 private:
  // Consecutive letters that the same font can draw.
  struct Run {
    uint16_t font;
    size_t begin, end;
  };

  std::vector<ShapedGlyph> ShapeRuns(size_t family, bool bold, bool rightToLeft, std::u32string_view text) {
    std::vector<Run> runs;
    for (size_t at = 0; at < text.size();) {
      const std::u32string_view cluster = FirstCluster(text.substr(at));
      const uint16_t font = FindFont(family, bold, cluster);
      // Adjacent clusters in one font stay together, so that HarfBuzz can join and kern them.
      if (runs.empty() || runs.back().font != font) runs.push_back({font, at, at});
      at = runs.back().end = at + cluster.size();
    }
    // Glyphs are listed from left to right. HarfBuzz already does so within a run, which leaves
    // the order of the runs.
    if (rightToLeft) std::ranges::reverse(runs);
    std::vector<ShapedGlyph> glyphs;
    for (const Run& run : runs) AddGlyphs(glyphs, run, text, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    return glyphs;
  }

  void AddGlyphs(std::vector<ShapedGlyph>& glyphs, const Run& run, std::u32string_view text, hb_direction_t direction) {
    hb_buffer_reset(buffer);
    // Passes the position in the whole word, not in the run; it comes back as the glyph's
    // `letter`.
    for (size_t i = run.begin; i < run.end; ++i) hb_buffer_add(buffer, text[i], unsigned(i));
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_set_direction(buffer, direction);
    // Fills in script and language from the text; the direction set above is kept.
    hb_buffer_guess_segment_properties(buffer);
    const Font& font = fonts[run.font];
    hb_shape(font.shaper.get(), buffer, &kLiningFigures, 1);
    unsigned count = 0;
    const hb_glyph_info_t* const infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i) {
      // After shaping, `codepoint` holds a glyph index. Without a set scale, HarfBuzz measures in
      // font units: an advance of 500 at 1000 units per em is 0.5.
      glyphs.push_back({.letter = infos[i].cluster,
                        .font = run.font,
                        .index = uint16_t(infos[i].codepoint),
                        .advance = float(positions[i].x_advance) / font.unitsPerEm,
                        .place = glm::vec2(positions[i].x_offset, positions[i].y_offset) / font.unitsPerEm});
    }
  }

  uint16_t FindFont(size_t family, bool bold, std::u32string_view cluster) {
    const auto& files = FindFontFiles(IsEmoji(cluster) ? kEmojiFamily : kFamilies[family].second, bold);
    // Tries the whole cluster first, then just its first character, so that a font that lacks a
    // mark is still preferred to a box.
    for (const std::u32string_view wanted : {cluster, cluster.substr(0, 1)}) {
      const auto found = std::ranges::find_if(files, [wanted](const FontFile& file) { return file.Has(wanted); });
      if (found != files.end()) return Open(*found);
    }
    return Open(files[0]);  // shows a box for the missing letter
  }

  uint16_t Open(const FontFile& file) {
    if (const auto known = opened.find({file.path, file.face}); known != opened.end()) return known->second;
    Font font;
    if (FT_New_Face(freeType, file.path.c_str(), file.face, &font.face) != 0)
      throw Error("The font " + file.path + " can't be read.");
    // FreeType expects the instance of a variable font in the upper half of the face index.
    const unsigned face = unsigned(file.face) & 0xffff, instance = unsigned(file.face) >> 16;
    hb_blob_t* const content = hb_blob_create_from_file(file.path.c_str());
    hb_face_t* const shapes = hb_face_create(content, face);
    font.unitsPerEm = float(hb_face_get_upem(shapes));
    font.shaper.reset(hb_font_create(shapes));
    // FreeType counts instances from 1 and HarfBuzz from 0: face index 0x20000 means instance 2,
    // which is 1 here.
    if (instance > 0) hb_font_set_var_named_instance(font.shaper.get(), instance - 1);
    // The font keeps its own reference to the face, which in turn keeps the content.
    hb_face_destroy(shapes);
    hb_blob_destroy(content);
    fonts.push_back(std::move(font));
    return opened[{file.path, file.face}] = uint16_t(fonts.size() - 1);
  }

  FT_Library freeType = nullptr;
  hb_buffer_t* const buffer = hb_buffer_create();
  std::vector<Font> fonts;                                 // opened on demand
  std::map<std::pair<std::string, int>, uint16_t> opened;  // by path and face index
  std::array<std::optional<uint16_t>, std::size(kFamilies)> mainFonts;
  // The keys are a character for family, weight and direction, followed by the word.
  std::unordered_map<std::u32string, std::vector<ShapedGlyph>> words;
  std::u32string key;
};

// Converts glyph outlines to SVG path data.
struct OutlinePen {
  int Draw(char command, std::initializer_list<const FT_Vector*> points) {
    path += command;
    for (const FT_Vector* const point : points) {
      // SVG's y axis points down, FreeType's up.
      const glm::vec2 place = origin + glm::vec2(point->x, -point->y) * scale;
      path += std::to_string(int(place.x)) + " " + std::to_string(int(place.y)) + " ";
    }
    // Any other value would end the decomposition.
    return 0;
  }
  static OutlinePen& Of(void* user) { return *static_cast<OutlinePen*>(user); }

  std::string path;
  glm::vec2 origin{0};
  float scale = 1;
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

// Reads a pixel of FreeType's grey or coloured bitmap, counted from the lower left corner.
Color32 PixelAt(const FT_Bitmap& glyph, int x, int y) {
  // The top row is stored first: of 10 rows, y = 0 reads row 9.
  const uint8_t* const row = glyph.buffer + (int(glyph.rows) - 1 - y) * glyph.pitch;
  if (glyph.pixel_mode != FT_PIXEL_MODE_BGRA) return {255, 255, 255, row[x]};
  const uint8_t *const bgra = row + x * 4, alpha = bgra[3];
  // FreeType's colours are premultiplied; 64 at alpha 128 becomes 127.
  const auto straight = [alpha](uint8_t value) { return uint8_t(alpha == 0 ? 0 : std::min(255, value * 255 / alpha)); };
  return {straight(bgra[2]), straight(bgra[1]), straight(bgra[0]), alpha};
}

}  // namespace

void ScreenFont::Shape(std::string_view font, std::span<const Letter> word, std::vector<ShapedGlyph>& glyphs) const {
  const auto& shaped = FontLibrary::Instance().Shape(font, word);
  glyphs.insert(glyphs.end(), shaped.begin(), shaped.end());
}

float ScreenFont::LineHeight(std::string_view font) const {
  const FT_Face face = FontLibrary::Instance().MainFont(font).face;
  return float(face->height) / face->units_per_EM;
}

float ScreenFont::Descent(std::string_view font) const {
  const FT_Face face = FontLibrary::Instance().MainFont(font).face;
  // The descender is negative. A height of 1300, an ascender of 950 and a descender of -250 give
  // 300: the depth of 250 and half the gap of 100.
  return float(face->height - face->ascender - face->descender) / 2 / face->units_per_EM;
}

GlyphPicture RenderGlyph(GlyphKey key) {
  constexpr int kStep = 64 / kGlyphSteps;  // FreeType uses 1/64 pixels
  const FT_Face face = FontLibrary::Instance().Get(key.font).face;
  // In 16.16 fixed point, 0x3600 / 0x10000 is 0.21, a slant of about 12 degrees.
  const FT_Fixed slant = key.isSlanted ? 0x3600 : 0;
  FT_Matrix shear{0x10000, slant, 0, 0x10000};
  FT_Vector shift{key.shift * kStep, 0};
  // The transform stays set on the face, so it is renewed for each glyph, and TextOutline ignores
  // it.
  FT_Set_Transform(face, &shear, &shift);
  const bool isScalable = FT_IS_SCALABLE(face);
  // Light hinting adjusts just the heights, so horizontal shifts by parts of a pixel keep their
  // effect. Scalable fonts skip embedded bitmaps.
  const int flags = FT_LOAD_RENDER | FT_LOAD_COLOR | FT_LOAD_TARGET_LIGHT | (isScalable ? FT_LOAD_NO_BITMAP : 0);
  // With a resolution of 0, FreeType takes 72 dpi, so a size in points equals one in pixels. An
  // error gives an empty picture.
  if ((isScalable ? FT_Set_Char_Size(face, 0, key.size * kStep, 0, 0) : FT_Select_Size(face, 0)) != 0 ||
      FT_Load_Glyph(face, key.index, flags) != 0)
    return {Bitmap("", 0, 0), {0, 0}};

  const FT_GlyphSlot slot = face->glyph;
  Bitmap bitmap("", int(slot->bitmap.width), int(slot->bitmap.rows));
  for (int y = 0; y < bitmap.height; ++y) {
    for (int x = 0; x < bitmap.width; ++x) bitmap.At(x, y) = PixelAt(slot->bitmap, x, y);
  }
  // Leads from the pen to the lower left corner: a top of 30 and 40 rows give -10.
  const glm::vec2 offset(slot->bitmap_left, slot->bitmap_top - bitmap.height);
  const bool hasColors = slot->bitmap.pixel_mode == FT_PIXEL_MODE_BGRA;
  if (isScalable || bitmap.pixels.empty()) return {std::move(bitmap), offset, hasColors};
  // A font with bitmap glyphs, such as emoji, has them in a single size.
  const float zoom = float(key.size) / kGlyphSteps / face->size->metrics.y_ppem;
  // For 32 pixels from glyphs of 128, the zoom is 0.25, and a picture of 136 by 128 becomes 34 by
  // 32; tiny ones keep 1 pixel.
  const glm::ivec2 size = glm::max(glm::round(glm::vec2(bitmap.width, bitmap.height) * zoom), 1.f);
  return {*Rasterize(bitmap, size.x, size.y), glm::round(offset * zoom), hasColors};
}

std::string TextOutline(std::string_view font, std::string_view line) {
  constexpr float kSize = 1000;
  std::vector<Letter> letters;
  for (size_t at = 0; at < line.size();) letters.push_back({.character = NextCharacter(line, at)});
  if (letters.empty()) return {};
  FontLibrary& library = FontLibrary::Instance();
  OutlinePen pen;
  float left = 0;
  for (const ShapedGlyph& glyph : library.Shape(font, letters)) {
    const FT_Face face = library.Get(glyph.font).face;
    // The baseline lies at y = 0, and offsets upwards become negative.
    pen.origin = {left + glyph.place.x * kSize, -glyph.place.y * kSize};
    pen.scale = kSize / face->units_per_EM;
    // Loads font units, which pen.scale converts to 1000 per em. A glyph that can't be loaded this
    // way leaves a gap as wide as its advance.
    if (FT_Load_Glyph(face, glyph.index, FT_LOAD_NO_SCALE | FT_LOAD_IGNORE_TRANSFORM) == 0)
      FT_Outline_Decompose(&face->glyph->outline, &kOutlineSteps, &pen);
    left += glyph.advance * kSize;
  }
  return pen.path;
}

}  // namespace engine
